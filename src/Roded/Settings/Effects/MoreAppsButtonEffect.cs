using System;
using Engine;
using Roded.Ratings;
using Roded.UI.Views.Dialogs;

namespace Roded.Settings;

public sealed class MoreAppsButtonEffect : AgeGateButtonEffect
{
    protected override bool ArePreconditionsSatisfied() => NetworkReachabilityDialog.EvaluateConnectivity(null, null);

    protected override void OnAgeGateSuccess()
        => EngineLog.Exception(new NotImplementedException("MoreApps is no longer supported. Roded Network code should be invoked here!"), this);
}

/// <summary>Opens the game's page in the store.</summary>
public sealed class RateThisAppButtonEffect : AgeGateButtonEffect
{
    protected override bool ArePreconditionsSatisfied() => NetworkReachabilityDialog.EvaluateConnectivity(null, null);

    protected override void OnAgeGateSuccess() => RateThisAppManager.Instance?.HandleRateItPressed();
}
