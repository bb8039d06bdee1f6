using System;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>Stands in the window's row for a tab that was opened.</summary>
internal sealed class TabButton(string tabName) : ContentElement
{
    private const float CloseWidth = 26;

    public event Action Activated;

    public event Action Closed;

    public string TabName => tabName;

    /// <summary>The tab in sight can't be opened once more.</summary>
    public bool IsInteractive { get; set; } = true;

    public override void Draw()
    {
        if (Gui.Button(tabName, IsInteractive ? null : Gui.Skin.Button with { Background = Gui.Skin.Button.PressedBackground }) && IsInteractive)
        {
            Activated?.Invoke();
        }
        if (Gui.Button("×", null, CloseWidth))
        {
            Closed?.Invoke();
        }
    }
}
