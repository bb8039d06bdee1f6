using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Numbers;
using Engine.Screen.Pages;
using Newtonsoft.Json;
using Roded.Saving;

namespace Roded.Workshop;

/// <summary>Where the time of a frame goes: as a curve, by system and by the components that take longest. Figures that are ticked stay in the corner.</summary>
public sealed class StatisticsTab : SerializableTab
{
    public const string StatisticsTabSaveKey = "StatisticsSaveTabData";

    private const int MostComponents = 10;
    private const int FramesBetweenReadings = 30;

    // A picture at 60 a second.
    private const float Budget = 1000f / 60;
    private const float CurveHeight = 90;

    private IReadOnlyList<FrameCost> _steps = [], _components = [];
    private int _untilNextReading;
    private string _size;
    private Vector2 _scroll;

    public override string ContentName => "Statistics";

    /// <summary>What is ticked now is there again after a start.</summary>
    public bool IsEnabledOnLaunch { get; private set; }

    public override void Load()
    {
        base.Load();
        IsEnabledOnLaunch = GetPrewarmState();
        if (IsEnabledOnLaunch && SaveManager.Existing?.Load(StatisticsTabSaveKey, "") is { Length: > 0 } text)
        {
            Statistics.UpdateProfilerList(JsonConvert.DeserializeObject<string[]>(text) ?? []);
        }
    }

    public void SetLaunchValues(IEnumerable<string> ids)
    {
        UpdatePrewarmState(true);
        SaveManager.Existing?.Save(StatisticsTabSaveKey, JsonConvert.SerializeObject(ids), allowICloud: true);
        IsEnabledOnLaunch = true;
    }

    public void ClearLaunchValues()
    {
        UpdatePrewarmState(false);
        SaveManager.Existing?.Remove(StatisticsTabSaveKey);
        IsEnabledOnLaunch = false;
    }

    public override void LoadElements()
    {
        _size = Statistics.SamplingSize.ToString();
        FrameWatch.IsMeasuring = true;
    }

    public override void UnloadElements() => FrameWatch.IsMeasuring = false;

    public override void Draw()
    {
        Statistics.SampleFrame();
        if (--_untilNextReading < 0)
        {
            (_steps, _components, _untilNextReading) = (FrameWatch.Steps(), FrameWatch.Components(MostComponents), FramesBetweenReadings);
            // Each reading is of the time since the one before.
            FrameWatch.IsMeasuring = true;
        }
        DrawCurve();
        Gui.BeginRow();
        DrawCosts("Systems, ms a frame", _steps.Where(static step => step.Milliseconds >= 0.005));
        DrawCosts("Dearest components", _components);
        DrawFigures();
        Gui.EndRow();
    }

    private static void DrawCurve()
    {
        var room = Gui.Room(CurveHeight);
        if (Statistics.Frames.Count == 0 || room.Width <= 0)
        {
            return;
        }
        var width = room.Width / Statistics.Frames.Count;
        var top = MathF.Max(Budget, Statistics.Frames.Max());
        var i = 0;
        foreach (var time in Statistics.Frames)
        {
            var height = time / top * room.Height;
            Gui.Block(new Rect(room.X + i++ * width, room.Y + room.Height - height, MathF.Max(1, width), height), time > Budget ? Color.Red : new Color(0.35f, 0.85f, 0.6f));
        }
        Gui.Block(new Rect(room.X, room.Y + room.Height * (1 - Budget / top), room.Width, 1), Color.White);
        Gui.Label(FormattableString.Invariant($"{Statistics.Frames.Average():0.0} ms on average, {Statistics.Frames.Max():0.0} the longest"));
    }

    private static void DrawCosts(string title, IEnumerable<FrameCost> costs)
    {
        Gui.BeginColumn();
        Gui.Label(title);
        foreach (var cost in costs)
        {
            Gui.Label(FormattableString.Invariant($"{cost.Milliseconds:0.000}  {cost.Name}"), Gui.Skin.Label with { FontSize = 13 });
        }
        Gui.EndColumn();
    }

    private void DrawFigures()
    {
        Gui.BeginColumn();
        Gui.BeginRow();
        if (Gui.Button("The usual three"))
        {
            Statistics.EnableDefaultOptions();
            Keep();
        }
        if (Gui.Toggle(IsEnabledOnLaunch, "After a start, too") != IsEnabledOnLaunch)
        {
            if (IsEnabledOnLaunch)
            {
                ClearLaunchValues();
            }
            else if (Statistics.GetProfilerIds.Any())
            {
                SetLaunchValues(Statistics.GetProfilerIds);
            }
        }
        Gui.Label("Frames averaged");
        _size = Gui.Field(_size, "500", 70);
        Statistics.SamplingSize = int.TryParse(_size, out var size) ? size : Statistics.SamplingSize;
        Gui.EndRow();
        _scroll = Gui.BeginScroll(_scroll);
        foreach (var figure in RodedProfilerRecorder.All.Where(static figure => figure.IsThere))
        {
            var isOn = Statistics.IsRecorderCurrentlyActive(figure.Id);
            if (Gui.Toggle(isOn, figure.Key) != isOn)
            {
                Statistics.UpdateProfilerList(isOn ? Statistics.GetProfilerIds.Where(id => id != figure.Id) : Statistics.GetProfilerIds.Append(figure.Id));
                Keep();
            }
        }
        Gui.Label("Not counted by our engine: " + string.Join(", ", RodedProfilerRecorder.All.Where(static figure => !figure.IsThere).Select(static figure => figure.Key)),
            Gui.Skin.Label with { FontSize = 12, WrapsWords = true });
        Gui.EndScroll();
        Gui.EndColumn();
    }

    private void Keep()
    {
        if (IsEnabledOnLaunch)
        {
            SetLaunchValues(Statistics.GetProfilerIds);
        }
    }
}
