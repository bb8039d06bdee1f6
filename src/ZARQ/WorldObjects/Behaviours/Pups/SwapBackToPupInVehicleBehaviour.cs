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

    private readonly ManualUpdateTimer m_SwapTimer = new(SWAP_DURATION);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_SwapTimer.IsHandlingPauseManager = true;
        m_SwapTimer.OnDone = OnDone;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        m_SwapTimer.UpdateTimer(deltaTime);
    }

    public override void Dispose()
    {
        m_SwapTimer.Stop();
        m_SwapTimer.OnDone = null;
        base.Dispose();
    }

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

    protected virtual void OnDone()
    {
        if (m_ForceEndCurrentState)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
