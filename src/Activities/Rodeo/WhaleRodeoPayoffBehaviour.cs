using Engine.Objects;
using Roded.Audio;
using Roded.Debugging;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>The whale cheers, the pup does, and then the whale leaps and dives away.</summary>
public sealed class WhaleRodeoPayoffBehaviour : RodeoPayoffBehaviour
{
    private const string DEVORNI_TAG = "Rodeo Activity";
    private const string CELEBRATE_ANIM_TRIGGER = "Celebrate";
    private const string JUMP_ANIM_TRIGGER = "Jump";
    private const string JUMP_APEX_CALLBACK_ID = "JumpApex";
    private const string SUBMERGED_CALLBACK_ID = "Submerged";

    [Authored]
    private WhaleRodeoPayoffData m_PirateBoatPayoffData = new();

    [Authored]
    private WhaleRodeoPayoffData m_BeachShorePayoffData = new();

    [Authored]
    private AnimationController m_WhaleAnimationController;

    private WhaleRodeoPayoffData m_CurrentWhaleRodeoPayoffData;

    public WhaleRodeoPayoffData CurrentPayoffData => m_CurrentWhaleRodeoPayoffData ?? m_BeachShorePayoffData;

    public override void ActivateBehavior()
    {
        PlaceCharactersAtPayoffPosition(CurrentPayoffData.m_WhaleAnchor, CurrentPayoffData.m_PupAnchor);
        VerifyCharacterFormIntegrity();
        base.ActivateBehavior();
    }

    /// <summary>The pup has come to another of its places.</summary>
    public void UpdateCurrentPayoffData(WhaleDetectionBehaviour zone)
    {
        if (ReferenceEquals(zone, m_BeachShorePayoffData.m_WhaleDetectionBehaviour))
        {
            m_CurrentWhaleRodeoPayoffData = m_BeachShorePayoffData;
        }
        else if (ReferenceEquals(zone, m_PirateBoatPayoffData.m_WhaleDetectionBehaviour))
        {
            m_CurrentWhaleRodeoPayoffData = m_PirateBoatPayoffData;
        }
    }

    protected override void StartPayoff()
    {
        AudioManager.Existing?.StopMusic(fadeOut: true);
        SFX.Play("ZARQ_Jingle_WhaleRodeoPayoff");
        CurrentPayoffData.Show(whale: true, pup: false);
        AtEnd(StopListening);
        m_WhaleAnimationController.OnAnimationExited += OnCheered;
        m_WhaleAnimationController.SetTrigger(CELEBRATE_ANIM_TRIGGER);
        SFX.Play("ZARQ_WR_WhaleCheer");
    }

    private void OnCheered(string state)
    {
        m_WhaleAnimationController.OnAnimationExited -= OnCheered;
        CurrentPayoffData.Show(whale: false, pup: true);
        if (Pup?.GetCharacterController<CharacterAnimationController>() is { } moves)
        {
            moves.TriggerAnimationEvent(eAnimationEvent.CELEBRATE, OnPupCelebrated);
        }
        else
        {
            OnPupCelebrated();
        }
    }

    private void OnPupCelebrated()
    {
        if (!IsOnSameState)
        {
            return;
        }
        CurrentPayoffData.Show(whale: true, pup: false);
        m_WhaleAnimationController.OnAnimationProgressionReached += ProcessAnimationEvents;
        m_WhaleAnimationController.OnAnimationExited += OnJumped;
        m_WhaleAnimationController.SetTrigger(JUMP_ANIM_TRIGGER);
        SFX.Play("ZARQ_WR_WhaleFlip");
    }

    private void ProcessAnimationEvents(string state, string callback, float ratio)
    {
        if (callback == JUMP_APEX_CALLBACK_ID)
        {
            TriggerTreatReward();
            CurrentPayoffData.Show(whale: false, pup: false);
        }
        else if (callback == SUBMERGED_CALLBACK_ID)
        {
            PlaceCharactersAtPayoffPosition(CurrentPayoffData.m_ExitPayoffWhaleAnchor, CurrentPayoffData.m_PupAnchor);
            m_WhaleAnimationController.OnAnimationProgressionReached -= ProcessAnimationEvents;
        }
    }

    private void OnJumped(string state)
    {
        StopListening();
        ExitRodeo();
    }

    // Where it gets off it is on foot, or in its vehicle.
    private void VerifyCharacterFormIntegrity()
    {
        if (Pup is not { IsCurrentCharacter: true } pup || Locator.Get<SandboxAreaService>() is not { } areas)
        {
            return;
        }
        var isWalking = areas.IsInPedestrianZone(CurrentPayoffData.m_PupAnchor.Position);
        if (pup.IsOnFoot != isWalking)
        {
            Devorni.LogErrorFormat(DEVORNI_TAG, "The activity {0}'s payoff requires a different character form prefab, this should not happen", CurrentWorldObject?.SceneObject.Name);
            Locator.Get<CharacterService>()?.TrySwapCharacterForm(isWalking, isTransition: false);
            PlaceCharactersAtPayoffPosition(CurrentPayoffData.m_WhaleAnchor, CurrentPayoffData.m_PupAnchor);
        }
        if (!isWalking && Pup is { IsOnFoot: false } vehicle)
        {
            Devorni.LogErrorFormat(DEVORNI_TAG, "The activity {0}'s payoff requires the character to be in vehicle prefab, this should not happen", CurrentWorldObject?.SceneObject.Name);
            vehicle.GetCharacterController<CharacterAnimationController>()?.UpdateAnimationRunners = true;
            vehicle.CharacterContext?.PupOnGround = false;
            IfAlive(vehicle.CharacterContext?.GetState(eCharacterStateID.PUP_TO_GROUND) as PupToGroundState)?.SnapPupToGround();
        }
    }

    private void StopListening()
    {
        if (Alive(m_WhaleAnimationController))
        {
            m_WhaleAnimationController.OnAnimationExited -= OnCheered;
            m_WhaleAnimationController.OnAnimationExited -= OnJumped;
            m_WhaleAnimationController.OnAnimationProgressionReached -= ProcessAnimationEvents;
        }
    }
}
