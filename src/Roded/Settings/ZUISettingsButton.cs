/*
 * Leads from two kinds of button into one shared path, Enter. It stops during advertisements, goes
 * straight on when the configuration waives the age gate, and otherwise shows the gate and
 * triggers the flow action only on success. The buttons differ in the action they pass and in
 * whether they name themselves for telemetry.
 */
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Advertising.Helpers;
using Roded.AgeGates;
using Roded.AgeGates.Telemetry;
using Roded.Flow;
using Roded.UI;
using Roded.UI.Components;

namespace Roded.Settings;

/// <summary>Leads to the settings, past a question that only a grown-up can answer.</summary>
public sealed class ZUISettingsButton : ZUIButton
{
    public const string ActionKey = "GO_TO_SETTINGS";

    [Authored]
    private AgeGateChallengeType _ageGateChallengeType;

    [Authored]
    private bool _showLeavingAgeGate = true;

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        Enter(ActionKey, _ageGateChallengeType, _showLeavingAgeGate);
    }

    /// <summary>
    /// Submitting without a pointer has to take the same path, or it would miss the gate.
    /// </summary>
    public override void OnSubmitted()
    {
        base.OnSubmitted();
        Enter(ActionKey, _ageGateChallengeType, _showLeavingAgeGate);
    }

    /// <summary>Does nothing while an advertisement is shown.</summary>
    internal static void Enter(string action, AgeGateChallengeType type, bool showLeavingAgeGate, string telemetryName = null)
    {
        if (AdvertisementHelper.IsAttemptingToShowAd)
        {
            return;
        }
        // Only a loaded configuration that says false skips the gate; with none loaded, the
        // question is asked.
        if (SettingsInitializer.Configuration is { ShouldUseAgeGate: false })
        {
            FlowManager.Existing?.TriggerAction(action);
            return;
        }
        // Set before the gate is shown. ZUISettingsButton passes no name, so it adds no
        // properties.
        if (telemetryName is not null)
        {
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, telemetryName);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, telemetryName);
        }
        var gate = new AgeGateBuilder { ChallengeType = type, ShowLeavingAgeGate = showLeavingAgeGate };
        gate.Closed += result =>
        {
            // Any other result triggers nothing, and the player stays where they are.
            if (result == AgeGateChallengeResult.Success)
            {
                FlowManager.Existing?.TriggerAction(action);
            }
        };
        gate.ShowAgeGate();
    }
}

/// <summary>A button in the world that leads to the settings, with an action of its own.</summary>
public sealed class InfoMenuButton : UIButton
{
    public const string GateTypeName = "Settings";

    [Authored]
    private AgeGateChallengeType _ageGateChallengeType;

    [Authored]
    private bool _showLeavingAgeGate = true;

    /// <summary>
    /// Passes the button's own ActionKey, not the constant of ZUISettingsButton, so its target can
    /// differ.
    /// </summary>
    public override void OnButtonFire()
    {
        base.OnButtonFire();
        ZUISettingsButton.Enter(ActionKey, _ageGateChallengeType, _showLeavingAgeGate, GateTypeName);
    }
}
