using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Waits for the pup that can help.</summary>
public sealed class CatInTreeIdleBehavior : WorldObjectInteractionBehaviour
{
    public override void StartInteraction()
    {
        base.StartInteraction();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}

/// <summary>Pushes the ladder up as far as the wheel is turned.</summary>
public sealed class CatInTreeGameplayBehavior : SpinTheWheelBehaviour
{
    protected override void OnWheelRatioUpdate(float ratio)
    {
        CatInTreeInteractionController.Ladder?.MoveTowardTarget(Maths.Clamp01(ratio / m_RotationForCompletion));
        base.OnWheelRatioUpdate(ratio);
    }
}

/// <summary>The cat is glad, and jumps down over the truck.</summary>
public sealed class CatInTreeAnimalSaveAnimationBehavior : WorldObjectBehavior
{
    private const string CAT_HAPPY_ANIM_TRIGGER = "Happy";

    [Authored]
    private ParticleEmitter m_GenericSuccesfulParticles;

    [Authored]
    private TimelinePlayer m_JumpDownTimeline;

    private AnimationController m_CatAnimationController;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_GenericSuccesfulParticles)?.Play();
        m_CatAnimationController = CurrentWorldObject?.GetController<CatInTreeInteractionController>()?.CatInTreeCritterWO?.GetController<AnimationController>();
        if (Alive(m_CatAnimationController))
        {
            m_CatAnimationController.OnAnimationExited += OnAnimationExited;
            AtEnd(() => m_CatAnimationController.OnAnimationExited -= OnAnimationExited);
            m_CatAnimationController.SetTrigger(CAT_HAPPY_ANIM_TRIGGER);
        }
        SFX.Play("ZARQ_SB_CatTailUp");
    }

    // Called by the timeline.
    public void PlayCatToTruckSFX() => SFX.Play("ZARQ_SB_Cat2Truck");

    public void PlayCatToGroundSFX() => SFX.Play("ZARQ_SB_Cat2Ground");

    private void OnAnimationExited(string stateId)
    {
        if (stateId == CAT_HAPPY_ANIM_TRIGGER)
        {
            IfAlive(m_JumpDownTimeline)?.Play();
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}

/// <summary>The pup comes down, and the ladder goes back into its place.</summary>
public sealed class CatInTreePackAwayToolBehavior : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is { } character)
        {
            character.CharacterContext?.SetState(eCharacterStateID.NOT_MOVABLE);
            CatInTreeInteractionController.Ladder?.PlayTambloDescentSequence(() => CurrentWorldObject?.ForceEndCurrentState());
        }
    }
}

/// <summary>Treats for the pup and a backflip from the cat.</summary>
public sealed class CatInTreePayoffBehavior : TreatPayoffBehaviour, ISpeaker
{
    private const string CAT_BACKFLIP_TRIGGER = "Backflip";
    private const string CAT_BACKFLIP_APEX = "BackflipApex";
    private const string PRAISE_VO = "KESTAN_REACTIONS_PRAISE_RANDOM";

    [Authored]
    private AnimationController m_CatAnimationController;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!Alive(Pup))
        {
            return;
        }
        ZARQAudioManager.Instance?.PlaySFXWithMusicDucking("ZARQ_UI_RequestComplete");
        if (Alive(m_CatAnimationController))
        {
            m_CatAnimationController.OnAnimationProgressionReached += OnAnimationReachedRatio;
            AtEnd(() => m_CatAnimationController.OnAnimationProgressionReached -= OnAnimationReachedRatio);
            m_CatAnimationController.SetTrigger(CAT_BACKFLIP_TRIGGER);
        }
    }

    private void OnAnimationReachedRatio(string stateId, string callbackId, float time)
    {
        if (stateId == CAT_BACKFLIP_TRIGGER && callbackId == CAT_BACKFLIP_APEX)
        {
            VOController.PlayVoiceOver(PRAISE_VO);
        }
    }
}

/// <summary>The cat goes to sleep where it belongs.</summary>
public sealed class CatInTreeDoneBehavior : WorldObjectEndInteractionBehaviour
{
    private const string CAT_SLEEP_STATE = "Sleep";

    [Authored]
    private Transform m_CatInTreeCritterAnchor;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (CurrentWorldObject?.GetController<CatInTreeInteractionController>()?.CatInTreeCritterWO is { } cat)
        {
            cat.Transform.SetParent(m_CatInTreeCritterAnchor);
            cat.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            cat.GetComponent<WorldObjectContext>()?.SetState(CAT_SLEEP_STATE);
        }
    }
}
