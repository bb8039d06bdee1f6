/*
 * Runs a ride on which the place of take-off decides what a jump is. StuntRescueJumpZoneBehaviour
 * sets InJumpZone on the minigame as the pup's caster enters and leaves a ramp, and
 * TriggerJumpAnimation copies that flag into m_DoingStunt when a jump begins. The copy then picks
 * the animation, the sound and the height until JumpLanded clears it. Sounds come from the entry
 * chosen for the pup in ActivateBehavior and dropped in DeactivateBehavior. Once the closing
 * transition is shown, the ride goes to its win or cancel state, and the payoff exits at once.
 */
using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Types;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>How a stunt run sounds with one pup.</summary>
[Serializable]
public sealed class StuntRescueSFXData
{
    [Authored]
    public CharacterName m_CharacterName = CharacterName.NONE;

    [Authored]
    public string m_SFXRamp = "ZARQ_MotoRodeo_Ramp";

    /// <summary>
    /// Heard for stunts only; a hop away from the ramps makes no jump sound here.
    /// </summary>
    [Authored]
    public string m_SFXJump = "ZARQ_MotoRodeo_Jump";

    /// <summary>
    /// The motor: started with the ride, again after each reported landing, and after a missed
    /// ramp.
    /// </summary>
    [Authored]
    public string m_SFXVehicleGo_START = "ZARQ_Moto_DorvoGo_START";

    [Authored]
    public string m_SFXRodeoMiss = "ZARQ_MotoRodeo_Miss";
}

[Serializable]
public sealed class CharacterNameToStuntSFXPair : SerializableKeyValuePair<CharacterName, StuntRescueSFXData>;

/// <summary>A second one for the same pup goes to the next in the list of pups.</summary>
[Serializable]
public sealed class CharacterNameToStuntSFXDictionary : EditableSerializableDictionary<CharacterName, StuntRescueSFXData, CharacterNameToStuntSFXPair>
{
    public override void AfterRead() => AddAll(static (key, _) => key + 1);
}

/// <summary>A ride on which a jump from a ramp is a stunt, and reaches the animals that hang there. Elsewhere it is only a hop.</summary>
public sealed class StuntRescueRodeoMinigameBehaviour : VariableJumpRodeoMinigameBehaviour
{
    private const int LATE_PROGRESS = 4;

    /// <summary>Moves that the animal may make in the air.</summary>
    [Authored, TypeSafeEnum(typeof(eAnimationEvent))]
    private List<string> m_RandomEvents = [];

    /// <summary>Away from the ramps.</summary>
    [Authored, TypeSafeEnum(typeof(eAnimationEvent))]
    private string m_NotOnJumpAnimation = "";

    [Authored, Needed]
    private WorldObjectState m_WinState;

    [Authored, Needed]
    private WorldObjectState m_CancelState;

    /// <summary>
    /// Fades out the vehicle's own sound controller at the start, so that only the motor sound of
    /// this ride is left.
    /// </summary>
    [Authored]
    private bool m_DisableVehicleSFX;

    [Authored]
    private string m_ProgressVO1 = "VO_MOUNTAINPUMP_PROGRESS_1";

    [Authored]
    private string m_ProgressVO2 = "VO_MOUNTAINPUMP_PROGRESS_2";

    /// <summary>
    /// The NONE entry serves pups that have no entry of their own.
    /// </summary>
    [Authored]
    private CharacterNameToStuntSFXDictionary m_CharacterSFXData = new() { [CharacterName.NONE] = new(), [CharacterName.MOTO_FERROX] = new() };

    private bool m_InJumpZone;
    /// <summary>
    /// Fixed at take-off, so that leaving the ramp's zone in mid-air neither turns the stunt into a
    /// hop nor counts as a miss.
    /// </summary>
    private bool m_DoingStunt;
    private bool m_IsGameActive;
    /// <summary>
    /// Null outside a ride, and also when no living pup was there at its start, so its users check
    /// it.
    /// </summary>
    private StuntRescueSFXData m_ActiveSFXData;

    /// <summary>On a ramp.</summary>
    public bool InJumpZone
    {
        get => m_InJumpZone;
        set
        {
            m_InJumpZone = value;
            // The flag above is stored in any case; only the sounds need a running ride.
            if (!m_IsGameActive || m_ActiveSFXData is not { } sounds)
            {
                return;
            }
            if (value)
            {
                SFX.Play(sounds.m_SFXRamp);
            }
            else if (!m_DoingStunt && ZARQAudioManager.Existing is { } audio)
            {
                // The vehicle falls off the end, and its motor has to begin again.
                audio.StopSFX(sounds.m_SFXVehicleGo_START);
                SFX.Play(sounds.m_SFXRodeoMiss);
                // The motor waits for the miss sound to end: it starts after the length of that
                // clip, or at once if there is no clip.
                audio.PlayDelayedSfx(sounds.m_SFXVehicleGo_START, IfAlive(audio.GetSFXClip(sounds.m_SFXRodeoMiss))?.Length ?? 0);
            }
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsGameActive = true;
        if (m_Character is not { } pup || !Alive(pup))
        {
            return;
        }
        // The pup's own entry comes first, then that of NONE, then the defaults written in
        // StuntRescueSFXData.
        m_ActiveSFXData = m_CharacterSFXData.TryGetValue(pup.CharacterName, out var own) || m_CharacterSFXData.TryGetValue(CharacterName.NONE, out own) ? own : new StuntRescueSFXData();
        Roded.Audio.AudioManager.Existing?.SetMusicAsLooping(true);
        ZARQAudioManager.Existing?.PlayMusic("ZARQ_Music_MotoAction_START", "ZARQ_Music_MotoAction_LOOP");
        SFX.Play(m_ActiveSFXData.m_SFXVehicleGo_START);
        if (m_DisableVehicleSFX)
        {
            pup.GetCharacterController<VehicleSFXController>()?.StopAllSFX(fadeOut: true);
        }
        // A tilt or lean set before the ride would otherwise stay in the animator.
        if (pup.GetCharacterController<CharacterAnimationController>() is { } moves)
        {
            moves.SetAnimatorFloat("BackwardTilt", 0);
            moves.SetAnimatorFloat("SideLean", 0);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        (m_IsGameActive, m_InJumpZone) = (false, false);
        Locator.Get<HintService>()?.StopInactivityHint();
        if (ZARQAudioManager.Existing is { } audio && m_ActiveSFXData is { } sounds)
        {
            // A missed ramp may have queued the motor, which would otherwise start after the ride
            // is over.
            audio.StopDelayedSfx();
            audio.StopSFX(sounds.m_SFXVehicleGo_START);
        }
        m_ActiveSFXData = null;
    }

    public override void OnJumpSuccess()
    {
        base.OnJumpSuccess();
        // With a score of 1 the first line is spoken, with 4 the second, and with 2 or 3 none.
        if (CurrentScore is 1 or LATE_PROGRESS)
        {
            VOController.PlayVoiceOverForcedOnce(CurrentScore == 1 ? m_ProgressVO1 : m_ProgressVO2);
        }
    }

    protected override void TriggerJump()
    {
        base.TriggerJump();
        Locator.Get<HintService>()?.StopInactivityHint();
    }

    protected override void TriggerJumpAnimation()
    {
        // Must come before the base call, which hands m_AnimationEvent to the animator. A name
        // that is no eAnimationEvent leaves the event of the jump before in place.
        m_DoingStunt = m_InJumpZone;
        if (TypeSafeEnum.TryGetCastedValue<eAnimationEvent>(m_DoingStunt ? m_RandomEvents.GetRandomValue(null) : m_NotOnJumpAnimation, out var jump))
        {
            m_AnimationEvent = jump;
        }
        if (m_DoingStunt)
        {
            SFX.Play(m_ActiveSFXData?.m_SFXJump);
        }
        base.TriggerJumpAnimation();
    }

    protected override void JumpStartApex()
    {
        if (m_DoingStunt)
        {
            base.JumpStartApex();
        }
        else
        {
            // A hop skips the base method and rises half as high, by default 0.625 instead of
            // 1.25, in the same time.
            Raise(m_JumpAddedHeight / 2, Ease.OutCubic);
        }
    }

    protected override void JumpLanded()
    {
        base.JumpLanded();
        m_DoingStunt = false;
        if (m_ActiveSFXData is { } sounds)
        {
            // Stopped first, so that two motor sounds don't overlap.
            ZARQAudioManager.Existing?.StopSFX(sounds.m_SFXVehicleGo_START);
            SFX.Play(sounds.m_SFXVehicleGo_START);
        }
    }

    protected override void OnHintTimerDone()
    {
        base.OnHintTimerDone();
        if (TapUIHandler is { VisualCenter: { } center } && Alive(center))
        {
            Locator.Get<HintService>()?.StartInactivityHint(HintService.eInactivityHintType.TAP_HINT, center.Position, isWorldPosition: false, null, null, isTryingTriggerLeavingActivityHint: false, inactivityDuration: 0);
        }
    }

    protected override void OnBoneTransitionShown()
    {
        Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
        // Read before the cleanup, so that the choice of state doesn't depend on what the cleanup
        // resets.
        var isCancelled = DidCancelRodeo;
        CleanUpMinigame();
        MoveTargetsOn();
        IfAlive(m_Context)?.SetState(isCancelled ? m_CancelState : m_WinState);
        Locator.Get<SandboxCameraService>()?.ResetBrain();
    }
}

/// <summary>A ramp on the way of a ride.</summary>
public sealed class StuntRescueJumpZoneBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private StuntRescueRodeoMinigameBehaviour m_MinigameBehaviour;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        SetOnRamp(caster, true);
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        SetOnRamp(caster, false);
    }

    // Other vehicles may drive over the ramp meanwhile.
    private void SetOnRamp(ZoneDetectionCasterController caster, bool isOnRamp)
    {
        // Entering and leaving pass the same test, so a caster that can't trigger neither sets nor
        // clears the flag.
        if (IfAlive(caster) is { CanTrigger: true })
        {
            m_MinigameBehaviour.InJumpZone = isOnRamp;
        }
    }
}

/// <summary>Ends a ride that was won. The win state itself holds the celebration.</summary>
public sealed class StuntRescueRodeoPayoffBehaviour : RodeoPayoffBehaviour
{
    protected override void StartPayoff() => ExitRodeo();
}
