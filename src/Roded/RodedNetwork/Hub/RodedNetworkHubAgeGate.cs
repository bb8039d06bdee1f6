using System;
using System.Globalization;
using Engine.Assets;
using Engine.Drawing;
using Roded.AgeGates;
using Roded.AgeGates.Challenges;
using Roded.AgeGates.Telemetry;
using Roded.Downloads.Requests;
using Roded.Initialization;

namespace Roded.RodedNetwork.Hub;

/// <summary>Asks for a grown-up before the popup leads out of the game.</summary>
public sealed class RodedNetworkHubAgeGate
{
    public const string ExternalUrl = "EXTERNAL_URL";

    /// <summary>Where the popup is, so that the gate lies over it.</summary>
    public const string HubLayer = "RodedNetworkHub";

    private readonly DurationTracker _durationTracker = new();

    public void Show(CachedAd ad, Action<AgeGateChallengeResult> closed, Texture icon, string appTitle)
    {
        ArgumentNullException.ThrowIfNull(ad);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, ad.AdEntry.EntryPoint);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPointDetails, ad.Place);
        var gate = new AgeGateBuilder
        {
            ChallengeType = AgeGateChallengeType.ExitShapeImage,
            ChallengeParameters =
            {
                [ExitGateImageChallenge.Keys.ImageShapeGate] = icon,
                [ExitGateImageChallenge.Keys.MaskShapeGate] = Resources.Load<Texture>("Sprites/Apps/IconMask"),
                [ExitGateImageChallenge.Keys.AppName] = appTitle,
            },
        };
        if (FrameworkSettings.Find<RodedNetworkCrossPromotionSettings>().ShouldRequestChangeLayer)
        {
            gate.ChallengeParameters[AgeGateChallenge.ChangeToLayer] = HubLayer;
        }
        if (!string.IsNullOrEmpty(ad.App?.Url))
        {
            gate.ChallengeParameters[ExternalUrl] = true;
        }
        gate.Closed += closed;
        gate.Closed += OnClosed;
        AgeGateTelemetry.OpenExitGate();
        _durationTracker.Begin();
        gate.ShowAgeGate();
    }

    private void OnClosed(AgeGateChallengeResult result)
    {
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Duration, _durationTracker.End().ToString(CultureInfo.InvariantCulture));
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CloseReason, result.ToString().ToUpperInvariant());
        AgeGateTelemetry.CloseExitGate();
    }
}
