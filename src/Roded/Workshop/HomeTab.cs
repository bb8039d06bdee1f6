using System;
using System.Linq;
using Engine.Objects;
using Engine.Screen.Pages;
using Roded.CrashReports;

namespace Roded.Workshop;

/// <summary>The first tab: the frame rate, and buttons that crash the game on purpose.</summary>
public sealed class HomeTab : ContentTab
{
    public const string TabName = "Home";

    public override string ContentName => TabName;

    protected override IContentElement CreateContent() => new HomeTabLayout();
}

public sealed class HomeTabLayout : ContentElement
{
    private static readonly (CrashTrial.Way Way, string Text)[] s_trials =
        [(CrashTrial.Way.Worker, "Crash beside the game"), (CrashTrial.Way.Component, "Fail in every frame"), (CrashTrial.Way.Hang, "Stand still")];

    private string _popupText = "";
    private Action _popupClosed;

    /// <summary>Shows a message until it is touched.</summary>
    public void ActivatePopup(string message, Action popupClosed)
    {
        _popupText = message;
        _popupClosed += popupClosed;
    }

    public override void Draw()
    {
        if (_popupText.Length > 0 && Gui.Button(_popupText))
        {
            var closed = _popupClosed;
            (_popupText, _popupClosed) = ("", null);
            closed?.Invoke();
        }
        Dashboard.ToggleFPSDisplay(Gui.Toggle(Dashboard.GetFPSDisplayState(), "Frame rate in the corner"));
        Dashboard.ToggleFPSDisplayBackground(Gui.Toggle(Dashboard.GetFPSDisplayBackgroundState(), "... on a dark ground"));
        Gui.Space(12);
        Gui.Label($"Crash reports: {CrashReport.All.Count} in {CrashReport.Folder}, beside the saves");
        // Only development builds that came through the whole start have this component.
        if (Scenes.FindComponents<CrashTrial>().FirstOrDefault() is not { } trial)
        {
            return;
        }
        Gui.BeginRow();
        foreach (var (way, text) in s_trials)
        {
            if (Gui.Button(text))
            {
                trial.Next = way;
            }
        }
        Gui.EndRow();
    }
}
