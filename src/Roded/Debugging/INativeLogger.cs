namespace Roded.Debugging;

/// <summary>The device's own log, for what must be seen there even when the game's log can't be read.</summary>
public interface INativeLogger
{
    void Log(string tag, string message);
}
