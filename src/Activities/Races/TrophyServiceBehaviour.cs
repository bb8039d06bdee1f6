using Engine.Objects;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Chooses the next opponent of a stadium, or takes the pup from there to the stand with its badges.</summary>
public sealed class TrophyServiceBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_ChoosesOpponent;

    /// <summary>The loading screen that hides the way goes at the end of the state.</summary>
    [Authored]
    private bool m_GoesToPayoff;

    protected internal override bool NeedsUpdates => false;

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_GoesToPayoff)
        {
            // The camera of the race has gone meanwhile, so the usual one takes over. Nobody sees the way there.
            Locator.Get<SandboxCameraService>()?.ResetBrain();
            Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Locator.Get<TrophyProgressionService>() is not { } trophies)
        {
            return;
        }
        if (m_ChoosesOpponent)
        {
            trophies.SetupStadiumData();
        }
        if (m_GoesToPayoff)
        {
            trophies.GoToStadiumPayoffLocation();
        }
    }
}
