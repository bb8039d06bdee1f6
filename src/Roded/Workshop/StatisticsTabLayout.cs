using System.Collections.Generic;
using System.Globalization;
using Engine.Frame;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>The time of the frames above; below it the figures, to be ticked and then shown over the game.</summary>
public sealed class StatisticsTabLayout : ContentElement
{
    private readonly FrameCostView _costs = new();
    private readonly ContentParent _bottomViewContent = new();
    private readonly List<string> _watchedProfilers = [];

    private Vector2 _scrollRect;
    private string _setSamplingSize = Statistics.SamplingSize.ToString(CultureInfo.InvariantCulture);
    private bool _showStatsOnLaunch;
    private StatisticsTab _statisticsTabReference;

    public StatisticsTabLayout()
    {
        foreach (var recorder in RodedProfilerRecorder.All)
        {
            var button = new StatisticsTabButton();
            button.SetupButton(recorder.GetType().Name, recorder.FullName);
            button.Toggled += UpdateList;
            if (Statistics.IsRecorderCurrentlyActive(recorder.FullName))
            {
                button.RestoreButtonToActive();
            }
            button.LoadElement(_bottomViewContent);
        }
    }

    public void SetStatisticsTabReference(StatisticsTab tab) => (_statisticsTabReference, _showStatsOnLaunch) = (tab, tab.IsEnabledOnLaunch);

    public override void LoadElement(ContentParent parent)
    {
        base.LoadElement(parent);
        FrameWatch.IsMeasuring = true;
    }

    public override void UnloadElement()
    {
        FrameWatch.IsMeasuring = false;
        base.UnloadElement();
    }

    public override void Draw()
    {
        _costs.DrawCurve();
        Gui.BeginRow();
        _costs.DrawCosts();
        Gui.BeginColumn();
        Gui.BeginRow();
        if (Gui.Button("Show over the game"))
        {
            Statistics.UpdateProfilerList(_watchedProfilers);
            Show();
        }
        if (Gui.Button("The usual three"))
        {
            Statistics.EnableDefaultOptions();
            Show();
        }
        Gui.EndRow();
        Gui.BeginRow();
        if (Gui.Toggle(_showStatsOnLaunch, "After a start, too") != _showStatsOnLaunch)
        {
            _showStatsOnLaunch ^= true;
            KeepForLaunch();
        }
        Gui.Label("Frames averaged");
        _setSamplingSize = Gui.Field(_setSamplingSize, "500", 70);
        Gui.EndRow();
        _scrollRect = Gui.BeginScroll(_scrollRect);
        _bottomViewContent.Draw();
        Gui.EndScroll();
        Gui.EndColumn();
        Gui.EndRow();
    }

    private void UpdateList(bool isOn, string fullName)
    {
        if (isOn)
        {
            _watchedProfilers.Add(fullName);
        }
        else
        {
            _watchedProfilers.Remove(fullName);
        }
    }

    private void KeepForLaunch()
    {
        if (!_showStatsOnLaunch)
        {
            _statisticsTabReference.ClearLaunchValues();
        }
        else if (_watchedProfilers.Count > 0)
        {
            _statisticsTabReference.SetLaunchValues(_watchedProfilers);
        }
    }

    private void Show()
    {
        if (int.TryParse(_setSamplingSize, NumberStyles.Any, CultureInfo.InvariantCulture, out var size))
        {
            Statistics.SamplingSize = size;
        }
        Statistics.SetupVisualOverlay();
        if (_showStatsOnLaunch)
        {
            KeepForLaunch();
        }
        Dashboard.Deactivate();
    }
}
