using System;
using Engine;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace Roded.Analytics.Debugging;

/// <summary>Buttons with which a developer tries how screens collect events. They appear in any scene that has this component.</summary>
public sealed class GuiTelemetryTest : DeveloperPage
{
    private const int MostNumbers = 10000;

    private readonly Random _numbers = SharedRandom.MakeSeparate();

    private bool _enableTelemetry = true;

    protected override void OnGui()
    {
        Gui.BeginColumn();
        Button($"Telemetry Enabled: {_enableTelemetry}", () => _enableTelemetry = !_enableTelemetry);
        Button("Start Context", StartContext);
        Button("Add Apple", () => AddEvent("Apple", "Colour", "Red"));
        Button("Add Ball", () => AddEvent("Ball", "Size", "Large"));
        Button("End Context", RodedTelemetry.EndContext);
        Button("Clear Context", RodedTelemetry.ClearContext);
        Button("Get full Context", static () => EngineLog.Info("Full Context = " + RodedTelemetry.GetFullContext()));
        Button("UI Button", static () => RodedTelemetry.LogEvent("GO_TO_MAIN_MENU", new() { ["Full Context"] = RodedTelemetry.GetFullContext() }, ignoreWhitelist: false));
        Gui.EndColumn();
    }

    private static void Button(string caption, Action pressed)
    {
        if (Gui.Button(caption))
        {
            pressed();
        }
        Gui.FlexibleSpace();
    }

    private void StartContext()
    {
        var name = "Roded Telemetry Test" + _numbers.Next(MostNumbers);
        RodedTelemetry.StartContext(new TelemetryContext(name, trackTelemetry: true));
        if (_enableTelemetry)
        {
            RodedTelemetry.LogEvent(new TelemetryEvent(name), ignoreWhitelist: false);
        }
    }

    private void AddEvent(string name, string key, string value)
    {
        var sample = new TelemetryEvent(name);
        sample.AddParameter(key, value + _numbers.Next(MostNumbers));
        RodedTelemetry.GetCurrentContext()?.AddEvent(sample);
    }
}
