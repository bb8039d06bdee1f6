using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Services;
using UIService = ZARQ.Services.UIService;

namespace ZARQ.WorldObjects;

/// <summary>The end of a ride. If the player has left, the pup gets off at once.</summary>
public abstract class RodeoPayoffBehaviour : WorldObjectBehavior
{
    /// <summary>The ride.</summary>
    [Authored, Needed]
    protected RodeoMinigameBehaviour m_RodeoMinigameBehaviour;

    [Authored]
    protected TreatPayoffBehaviour m_TreatPayoffBehaviour;

    [Authored]
    protected Animator m_RodeoAnimator;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_RodeoMinigameBehaviour.DidCancelRodeo)
        {
            Locator.Get<SandboxCameraService>()?.ResetBrain();
            ExitRodeo();
            return;
        }
        Locator.Get<UIService>()?.HideAll(snap: false);
        StartPayoff();
    }

    /// <param name="rideAnchor">Where the animal stands then.</param>
    /// <param name="pupAnchor">Where the pup does; it stays there until it is free again.</param>
    public void PlaceCharactersAtPayoffPosition(Transform rideAnchor, Transform pupAnchor)
    {
        if (CurrentWorldObject is not { } ride)
        {
            return;
        }
        ride.Transform.SetPose(rideAnchor.Position, rideAnchor.Rotation);
        if (Pup is { } pup)
        {
            pup.Carried.Take(ride, pupAnchor);
            pup.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        }
    }

    // The methods below are called by animations and timelines.

    public void TriggerTreatReward()
    {
        if (Alive(m_TreatPayoffBehaviour))
        {
            m_TreatPayoffBehaviour.OnDone += OnTreatPayoffDone;
            AtEnd(() => m_TreatPayoffBehaviour.OnDone -= OnTreatPayoffDone);
            m_TreatPayoffBehaviour.TriggerBehavior();
        }
        else
        {
            ExitRodeo();
        }
    }

    public void OnPayoffComplete() => ExitRodeo();

    public void OnBoneTransitionHidden() => StartPayoff();

    protected virtual void ExitRodeo() => CurrentWorldObject?.ForceEndCurrentState();

    protected abstract void StartPayoff();

    protected virtual void OnTreatPayoffDone(WorldObjectPayoffBehaviour payoff) => IfAlive(m_TreatPayoffBehaviour)?.OnDone -= OnTreatPayoffDone;
}

/// <summary>The pup is free, and the animal waits for the next one.</summary>
public class RodeoExitBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    protected RodeoMinigameBehaviour m_RodeoMinigameBehaviour;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Exit();
    }

    protected void Exit()
    {
        m_RodeoMinigameBehaviour.ResetMinigame();
        Pup?.GetCharacterController<CharacterAnimationController>()?.UpdateAnimationRunners = true;
        Stage.Leave(CurrentWorldObject, Pup);
        AudioManager.Existing?.SetMusicAsLooping(true);
        ZARQAudioManager.Existing?.PlayBackgroundMusicByCurrentLocation();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}
