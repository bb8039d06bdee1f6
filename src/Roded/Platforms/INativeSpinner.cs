using System;

namespace Roded.Platforms;

/// <summary>The system's own sign for "please wait".</summary>
public interface INativeSpinner
{
    event Action Hidden;
    event Action Shown;

    /// <summary>Whether the spinner darkens the picture behind it.</summary>
    bool IsOverlayVisible { set; }

    void Hide();

    void Show();
}
