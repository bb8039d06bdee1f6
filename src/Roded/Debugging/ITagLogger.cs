namespace Roded.Debugging;

/// <summary>A log whose areas can be switched off one by one.</summary>
public interface ITagLogger
{
    bool IsTagEnabled(string tag);

    void SetTagEnabled(string tag, bool isEnabled);
}
