using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lets a pup on foot get back into its vehicle, where its place allows that.</summary>
public class SwapBackToPupInVehicleBehaviour : WorldObjectBehavior
{
    public const float SWAP_DURATION = 0.75f;

    [Authored]
    protected bool m_ForceEndCurrentState = true;

    [Authored]
    protected bool m_WaitEndOfSwapToCallOnDone = true;

    private readonly ManualUpdateTimer m_SwapTimer = new(SWAP_DURATION) { IsHandlingPauseManager = true };

    public SwapBackToPupInVehicleBehaviour() => Run(m_SwapTimer, OnDone);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        SwapBack();
    }

    protected virtual void SwapBack()
    {
        // Also when the player has gone over to another pup meanwhile.
        Locator.Get<CharacterService>()?.CheckCharacterFormOnLateUpdate = true;
        if (Locator.Get<CharacterService>() is not { CurrentCharacter: { IsOnFoot: true } pup } characters)
        {
            OnDone();
            return;
        }
        characters.SetManualMoveDestinationToAfterFormChangePosition();
        pup.Carried.PutDown(null);
        if (m_WaitEndOfSwapToCallOnDone)
        {
            m_SwapTimer.Start(SWAP_DURATION);
        }
        else
        {
            OnDone();
        }
    }

    protected virtual void OnDone() => EndStateIf(m_ForceEndCurrentState);
}
