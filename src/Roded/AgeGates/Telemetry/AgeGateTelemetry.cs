using System;
using System.Collections.Generic;
using Engine;
using Engine.Objects;
using Roded.Analytics;
using Roded.Extensions;

namespace Roded.AgeGates.Telemetry;

/// <summary>
/// Tells how gates are opened, answered and closed. Both the opener of a gate and its challenge write details here, which are sent with
/// later events until somebody clears or replaces them.
/// </summary>
public static class AgeGateTelemetry
{
    public const string EntryPoint = "entry_point";
    public const string EntryPointDetails = "entry_point_details";
    public const string AppName = "app_name";
    public const string HubType = "hub_type";
    public const string CreativeName = "creative_name";
    public const string AppCurrentlyInstalled = "app_currently_installed";
    public const string CloseReason = "close_reason";
    public const string Duration = "duration";
    public const string Attempts = "attempts";
    public const string FirstAttemptCorrectAnswer = "attempt1_correct_answer";
    public const string SecondAttemptCorrectAnswer = "attempt2_correct_answer";
    public const string FirstAttemptImagesShown = "attempt1_images";
    public const string SecondAttemptImagesShown = "attempt2_images";
    public const string ImageAttempts = "attempt_images";
    public const string CorrectImage = "attempt_correct_answer";
    public const string GateType = "gate_type";
    public const string AttemptResult = "attempt_result";
    public const string ParentPositionNumber = "parent_position_number";
    public const string NotCrossPromo = "NotCrossPromo";
    public const string NotApplicable = "N/A";

    private const string Unknown = "Unknown";

    private static readonly Dictionary<string, string> s_ageGateTelemetry = [];
    private static string s_listOfInstalledApps = "";
    private static Action<string> s_onAttemptGateEvent;

    /// <summary>How many attempts there were.</summary>
    public static event Action<string> OnAttemptGateEvent { add => Handlers.AddOnce(ref s_onAttemptGateEvent, value); remove => s_onAttemptGateEvent -= value; }

    public static void AddProperty(string key, string value) => s_ageGateTelemetry[key] = value;

    public static void ClearAgeGateTelemetry() => s_ageGateTelemetry.Clear();

    /// <param name="apps">The names of the apps, with commas between them.</param>
    public static void SetListOfInstalledApps(string apps) => s_listOfInstalledApps = apps;

    public static string IsAppInstalled(string appName)
        => !string.IsNullOrEmpty(appName) && !string.IsNullOrEmpty(s_listOfInstalledApps) && Array.IndexOf(s_listOfInstalledApps.Split(','), appName) >= 0 ? "true" : "false";

    public static void OpenExitGate()
    {
        AddProperty(AppCurrentlyInstalled, IsAppInstalled(s_ageGateTelemetry.GetValue(AppName, null)));
        Log("OpenExitGate", EntryPoint, EntryPointDetails, AppName, HubType, CreativeName, AppCurrentlyInstalled);
    }

    public static void CloseExitGate()
    {
        Fill("0", ParentPositionNumber, Attempts);
        AddProperty(AppCurrentlyInstalled, IsAppInstalled(s_ageGateTelemetry.GetValue(AppName, null)));
        Log("CloseExitGate", EntryPoint, EntryPointDetails, AppName, HubType, CreativeName, Attempts, FirstAttemptCorrectAnswer, FirstAttemptImagesShown,
            SecondAttemptCorrectAnswer, SecondAttemptImagesShown, ParentPositionNumber, AppCurrentlyInstalled, Duration, CloseReason);
    }

    /// <summary>Called when an answer has been judged.</summary>
    public static void AttemptAgeGate()
    {
        Fill("0", Attempts);
        Fill(Unknown, EntryPoint, GateType);
        Fill(NotApplicable, EntryPointDetails);
        Fill(NotCrossPromo, ImageAttempts, CorrectImage, HubType, CreativeName, AppName);
        var app = s_ageGateTelemetry[AppName];
        AddProperty(AppCurrentlyInstalled, app is "Settings" or "Store" ? NotApplicable : IsAppInstalled(app));
        Log("AttemptGate", EntryPoint, EntryPointDetails, GateType, AppName, Attempts, ImageAttempts, CorrectImage, HubType, CreativeName, AppCurrentlyInstalled, Duration, AttemptResult);
        Guard.Raise(s_onAttemptGateEvent, s_ageGateTelemetry[Attempts]);
    }

    private static void Fill(string value, params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys)
        {
            s_ageGateTelemetry.TryAdd(key, value);
        }
    }

    private static void Log(string eventName, params ReadOnlySpan<string> keys)
    {
        var properties = new Dictionary<string, string>();
        foreach (var key in keys)
        {
            if (BuildInfo.IsDevelopmentBuild && !s_ageGateTelemetry.ContainsKey(key))
            {
                EngineLog.Warning($"The key, {key}, is not accounted for this age gate invocation.");
            }
            properties[key] = s_ageGateTelemetry.GetValue(key, Unknown);
        }
        RodedTelemetry.LogEvent(eventName, properties, ignoreWhitelist: false);
    }

    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_ageGateTelemetry.Clear();
        s_listOfInstalledApps = "";
        s_onAttemptGateEvent = null;
    }
}
