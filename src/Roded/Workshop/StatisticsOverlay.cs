using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using Engine;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>A figure with its name, as it stands over the game.</summary>
public sealed class StatisticsDataLabel
{
    private const string FieldTitle = "{0}:";

    private string _fieldTitle = "";
    private string _dataField = "";

    public string Text => $"{_fieldTitle} {_dataField}";

    public void SetupUI(string labelName) => _fieldTitle = string.Format(CultureInfo.InvariantCulture, FieldTitle, labelName);

    public void UpdateDataVisuals(string data) => _dataField = data;
}

/// <summary>The figures that a developer watches while the dashboard is closed, and a button that keeps the picture.</summary>
public sealed class StatisticsOverlay : DeveloperPage
{
    private const string SnapshotFile = "StatisticsSnapShot_{0}_{1}.png";
    private const float Width = 270;
    private const float LineHeight = 20;
    private const float ButtonHeight = 28;

    private static readonly GuiStyle s_style = new() { FontSize = 14, Background = new Color(0, 0, 0, 0.6f) };

    private readonly OrderedDictionary<string, StatisticsDataLabel> _dataLabels = [];
    private readonly AverageFpsDisplay _average = new();
    private int _counter;

    /// <summary>Adds those that have begun.</summary>
    public void UpdateVisuals()
    {
        foreach (var id in Statistics.GetProfilerIds)
        {
            if (!_dataLabels.ContainsKey(id))
            {
                var label = new StatisticsDataLabel();
                label.SetupUI(Statistics.GetLabelNameForId(id));
                _dataLabels.Add(id, label);
            }
        }
    }

    public void StopDisplayingProfiler(string id) => _dataLabels.Remove(id);

    protected override void OnFrame()
    {
        _average.Add(Clock.UnscaledDelta);
        foreach (var (id, label) in _dataLabels)
        {
            label.UpdateDataVisuals(Statistics.GetUpdatedDataForId(id));
        }
    }

    protected override void OnGui()
    {
        // The figures would cover the window's buttons.
        if (_dataLabels.Count == 0 || (Dashboard.IsOpen && !Dashboard.IsLocked))
        {
            return;
        }
        var lines = _dataLabels.Values.Select(static label => label.Text).Append($"Average fps: {_average.Text}").ToList();
        var place = new Rect(10, Window.Height * 0.5f, Width, lines.Count * LineHeight + 8);
        Gui.Label(place, string.Join('\n', lines), s_style);
        if (Gui.Button(new Rect(place.X, place.Max.Y, Width, ButtonHeight), "Snapshot"))
        {
            GrabSnapShot();
        }
    }

    private void GrabSnapShot()
    {
        if (Picture.Capture() is { } picture)
        {
            var scene = string.Concat(Scenes.Active.Name.Split(Path.GetInvalidFileNameChars()));
            UserFiles.WriteLater(string.Format(CultureInfo.InvariantCulture, SnapshotFile, scene, _counter++), PictureFile.ToPng(picture, isSolid: true));
        }
    }
}
