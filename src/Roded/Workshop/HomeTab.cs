using System.Linq;
using Engine.Objects;
using Engine.Screen.Pages;
using Roded.CrashReports;

namespace Roded.Workshop;

/// <summary>What the dashboard opens with: the frame rate, and ways to break the game on purpose.</summary>
public sealed class HomeTab : SerializableTab
{
    public const string TabName = "Home";

    private string _popup = "";

    public override string ContentName => TabName;

    /// <summary>Says something until it is touched.</summary>
    public void ActivatePopup(string message) => _popup = message;

    public override void Draw()
    {
        if (_popup.Length > 0 && Gui.Button(_popup))
        {
            _popup = "";
        }
        Dashboard.IsFPSDisplayed = Gui.Toggle(Dashboard.IsFPSDisplayed, "Frame rate in the corner");
        Dashboard.HasFPSBackground = Gui.Toggle(Dashboard.HasFPSBackground, "... on a dark ground");
        Gui.Space(12);
        Gui.Label($"Crash reports: {CrashReport.All.Count} in {CrashReport.Folder}, beside the saves");
        Gui.BeginRow();
        foreach (var (way, text) in new[] { (CrashTrial.Way.Worker, "Crash beside the game"), (CrashTrial.Way.Component, "Fail in every frame"), (CrashTrial.Way.Hang, "Stand still") })
        {
            if (Gui.Button(text))
            {
                Scenes.FindComponents<CrashTrial>().First().Next = way;
            }
        }
        Gui.EndRow();
    }
}
