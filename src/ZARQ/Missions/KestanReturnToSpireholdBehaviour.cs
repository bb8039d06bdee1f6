using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Missions;

/// <summary>Sends Kestan home as soon as nobody sees him go.</summary>
public sealed class KestanReturnToSpireholdBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (CurrentWorldObject is not { } kestan || !kestan.IsVisibleOnScreen(allVisible: true))
        {
            ReturnHome();
        }
    }

    public override void OnHidden()
    {
        base.OnHidden();
        ReturnHome();
    }

    private void ReturnHome()
    {
        Locator.Get<HeroModeService>()?.TrySpawnKestanInSpirehold(force: true);
        CurrentWorldObject?.ForceEndCurrentState();
    }
}
