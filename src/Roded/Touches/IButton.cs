namespace Roded.Touches;

/// <summary>Something that can be pressed.</summary>
public interface IButton
{
    /// <summary>False refuses the press.</summary>
    bool OnButtonDown();

    void OnButtonUp();

    void OnButtonFire();

    void OnButtonCancel();
}
