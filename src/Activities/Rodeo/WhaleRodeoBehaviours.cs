/*
 * Carries a whale ride from meeting the whale to getting off. WhaleDetectionBehaviour moves the
 * whale to the place where the pup waits and tells the payoff which place that is. During the ride
 * each ring slows the coming jump to fit the whale's distance, and counts when the pup's front
 * anchor passes its middle. The payoff then goes step by step through animation callbacks: the
 * whale cheers, the pup celebrates, the whale leaps and dives. The exit reads the same
 * CurrentPayoffData, so both use one set of anchors.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Debugging;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Culling;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>On a whale. Before each ring on the water the jump takes as long as the whale needs to get there.</summary>
public sealed class WhaleRodeoMinigameBehaviour : VariableJumpRodeoMinigameBehaviour
{
    private const string AMBIENT_LOOPING_SFX_TAG = "WhaleRodeoAmbientSFX";
    /// <summary>
    /// Compared with a squared distance, which saves a root: 15 units.
    /// </summary>
    private const float BLUBBO_CAMEO_DISTANCE_SQUARED = 225;

    [Authored]
    private ParticleEmitter m_OnJumpParticleSystem;

    [Authored]
    private ParticleEmitter m_WaterBurstParticleSystem;

    /// <summary>
    /// The rings follow this point, not the pup's own position, to tell whether their middle was
    /// passed.
    /// </summary>
    [Authored, Needed]
    private Transform m_PupFrontAnchor;

    /// <summary>Round somebody who says hello.</summary>
    [Authored]
    private CullingGroupHandler m_BlubboCullingGroupHandler;

    /// <summary>
    /// Allows one greeting in each activation of the ride.
    /// </summary>
    private bool m_HasPlayedBlubboSFX;

    public Transform PupFrontAnchor => m_PupFrontAnchor;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        IfAlive(m_BlubboCullingGroupHandler)?.Initialize();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_HasPlayedBlubboSFX = false;
        if (AudioManager.Existing is { } audio)
        {
            // TriggerPayoff and Dispose stop this loop by the same tag, the first with a fade and
            // the second without.
            audio.PlayLoopingSFX(AMBIENT_LOOPING_SFX_TAG, "ZARQ_WR_WhaleAmb_START", "ZARQ_WR_WhaleAmb_LOOP", "ZARQ_WR_WhaleAmb_END", 1, fadeIn: false);
            audio.SetMusicAsLooping(true);
            audio.PlayMusic("ZARQ_Music_CowSpot_LOOP", crossFade: true);
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        // The whole group must be in view and the whale near: at 12 units, 144 is below 225 and
        // the greeting plays; at 16, 256 is not.
        if (!m_HasPlayedBlubboSFX && Alive(m_BlubboCullingGroupHandler) && m_BlubboCullingGroupHandler.IsAllVisible
            && CurrentWorldObject is { } whale && Vector3.DistanceSquared(whale.Transform.Position, m_BlubboCullingGroupHandler.Center) < BLUBBO_CAMEO_DISTANCE_SQUARED)
        {
            m_HasPlayedBlubboSFX = true;
            SFX.Play("ZARQ_WR_HiBlubbo");
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(m_OnJumpParticleSystem)?.Stop(clear: true);
        IfAlive(m_WaterBurstParticleSystem)?.Stop(clear: true);
    }

    public override void Dispose()
    {
        AudioManager.Existing?.StopLoopingSFX(AMBIENT_LOOPING_SFX_TAG, fadeOut: false);
        IfAlive(m_BlubboCullingGroupHandler)?.Dispose();
        base.Dispose();
    }

    public override void OnJumpSuccess()
    {
        base.OnJumpSuccess();
        // The ring had slowed the jump to reach its middle; once it has counted, the rest goes at
        // the usual speed.
        ResetJumpAnimationSpeed();
        SFX.Play("ZARQ_WR_Success");
    }

    /// <param name="force">Else a jump that goes on only gets slower.</param>
    public void UpdateJumpAnimationSpeed(float ratio, bool force)
    {
        // As the whale nears a ring the wanted ratio grows, and without this test a jump would
        // speed up in mid-air and reach its top too early. During a jump at 0.5, a ratio of 0.7 is
        // refused and 0.4 is taken; on the seat either is taken.
        if (Alive(m_Character) && (force || !IsCharacterJumping || ratio <= CurrentJumpAnimRatio))
        {
            SetJumpSpeed(ratio);
        }
    }

    /// <summary>
    /// Forced, because the usual speed is mostly higher than a slowed one and would be refused
    /// during a jump.
    /// </summary>
    public void ResetJumpAnimationSpeed() => UpdateJumpAnimationSpeed(m_RodeoJumpSpeedMultiplier, force: true);

    protected override void OnJumpTriggered()
    {
        base.OnJumpTriggered();
        IfAlive(m_OnJumpParticleSystem)?.Play();
        IfAlive(m_WaterBurstParticleSystem)?.Play();
    }

    protected override void JumpEndApex()
    {
        base.JumpEndApex();
        // JumpMidway stops the burst as well, so it ends with whichever of the two is reported
        // first.
        IfAlive(m_WaterBurstParticleSystem)?.Stop();
    }

    protected override void JumpMidway()
    {
        base.JumpMidway();
        IfAlive(m_WaterBurstParticleSystem)?.Stop();
    }

    protected override void OnLanding()
    {
        // A landing can be reported by the animation and also by the time limit in
        // UpdateBehaviour. The base makes this test too, but its early end would not keep the
        // reset and the sound below from running a second time.
        if (IsCharacterJumping || IsJumpApex)
        {
            base.OnLanding();
            ResetJumpAnimationSpeed();
            SFX.Play("ZARQ_WR_Landing");
        }
    }

    protected override void TriggerPayoff()
    {
        base.TriggerPayoff();
        AudioManager.Existing?.StopLoopingSFX(AMBIENT_LOOPING_SFX_TAG, fadeOut: true);
    }
}

/// <summary>A ring on the water. It counts when the pup passes over its middle.</summary>
public sealed class WhaleRodeoJumpDetectionBehaviour : RodeoJumpDetectionBehaviour
{
    // Seconds from the tap to the top of the jump, at the usual speed.
    private const float JUMP_ANIM_REACH_APEX_TIME = 0.35f;
    private const string ON_TRIGGER = "On";

    [Authored]
    private Animator m_GroundHintAnimator;

    [Authored, Needed]
    private Transform m_ValidHeightAnchor;

    /// <summary>
    /// Where the front anchor was at the last check. NoPoint means that there is no earlier check
    /// to draw a line from.
    /// </summary>
    private Vector3 m_PreviousPosition = Vector3.NoPoint;

    /// <summary>
    /// Null if the ring belongs to another kind of ride; then it changes no speed and no jump over
    /// it is valid.
    /// </summary>
    [AliveOrNull]
    private WhaleRodeoMinigameBehaviour Ride => RodeoMinigameBehaviour as WhaleRodeoMinigameBehaviour;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        IfAlive(m_GroundHintAnimator)?.SetTrigger(ON_TRIGGER);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        // Once this ring has detected a jump it leaves the speed alone, or it would undo the reset
        // made on success.
        if (m_DidDetectJump || Ride is not { } ride || ride.Context?.GetBehaviour<RodeoFollowBezierBehaviour>() is not { } moving)
        {
            return;
        }
        // Measured over the water only, since the pup's height changes during a jump.
        var way = ((caster.Character.Transform.Position - CurrentWorldObject.Transform.Position) with { Y = 0 }).Length;
        var reached = JUMP_ANIM_REACH_APEX_TIME * moving.UnitsPerSecond;
        // The top should come just over the middle. At 10 units a second the whale covers 3.5
        // units in 0.35 seconds; with 7 units to go the ratio is 0.5, the top comes after 0.7
        // seconds, and by then the whale has done the 7 units. If the ring is nearer than that,
        // the last ratio stays, and no jump is made faster than 1.
        if (way > reached)
        {
            ride.UpdateJumpAnimationSpeed(MathF.Min(reached / way, 1), force: false);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        // The slow speed was meant for this ring and must not be carried on to the next.
        Ride?.ResetJumpAnimationSpeed();
    }

    public override void OnHidden()
    {
        base.OnHidden();
        // Otherwise the first check after the ring is shown again would draw a line from the old
        // place, perhaps right across the middle.
        m_PreviousPosition = Vector3.NoPoint;
    }

    protected override bool IsJumpValid()
    {
        if (Ride is not { } ride)
        {
            return false;
        }
        var middle = m_ValidHeightAnchor.Position;
        // Both points get the height of the middle, so the height of the jump plays no part here.
        var (before, now) = (m_PreviousPosition, ride.PupFrontAnchor.Position with { Y = middle.Y });
        // Stored before the base is asked, so that the track goes on through checks at which the
        // jump isn't valid.
        m_PreviousPosition = now;
        // The line between two checks is tested instead of one point, because the whale may pass
        // the middle between them: with checks at 9.8 and 10.3, a middle at 10 is still found. The
        // first check after hiding is always false.
        return base.IsJumpValid() && !before.IsNoPoint && MathFunctionsUtility.IsProjectedPointOnLineSegment(before, now, middle);
    }
}

/// <summary>One of the places at which the whale can be met, and where its payoff is.</summary>
[Serializable]
public sealed class WhaleRodeoPayoffData
{
    [Authored, Needed]
    public Transform m_WhaleAnchor;

    /// <summary>Where the pup stands, and where it gets off.</summary>
    [Authored, Needed]
    public Transform m_PupAnchor;

    /// <summary>Where the whale comes up again.</summary>
    [Authored, Needed]
    public Transform m_ExitPayoffWhaleAnchor;

    [Authored]
    public CameraZone m_WhaleCameraZone;

    [Authored]
    public CameraZone m_PupCameraZone;

    /// <summary>
    /// Tells the places apart: UpdateCurrentPayoffData looks for the zone that called it.
    /// </summary>
    [Authored]
    public WhaleDetectionBehaviour m_WhaleDetectionBehaviour;

    /// <summary>
    /// Sets both zones each time, so a camera from the step before can't stay on. With two false
    /// values neither of them holds the view.
    /// </summary>
    public void Show(bool whale, bool pup)
    {
        IfAlive(m_WhaleCameraZone)?.SetEnabled(whale);
        IfAlive(m_PupCameraZone)?.SetEnabled(pup);
    }
}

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

    /// <summary>
    /// Null until a detection zone has reported; until then the beach shore is used.
    /// </summary>
    private WhaleRodeoPayoffData m_CurrentWhaleRodeoPayoffData;

    public WhaleRodeoPayoffData CurrentPayoffData => m_CurrentWhaleRodeoPayoffData ?? m_BeachShorePayoffData;

    public override void Dispose()
    {
        StopListening();
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        PlaceCharactersAtPayoffPosition(CurrentPayoffData.m_WhaleAnchor, CurrentPayoffData.m_PupAnchor);
        // Has to follow the placing, and comes before the base, so that the payoff starts with the
        // pup in the right form.
        VerifyCharacterFormIntegrity();
        base.ActivateBehavior();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        StopListening();
    }

    /// <summary>The pup has come to another of its places.</summary>
    public void UpdateCurrentPayoffData(WhaleDetectionBehaviour zone)
    {
        // A zone that belongs to neither place leaves the choice as it was.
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
        // Subscribed before the trigger is set, so that the end of the cheer can't be missed.
        m_WhaleAnimationController.OnAnimationExited += OnCheered;
        m_WhaleAnimationController.SetTrigger(CELEBRATE_ANIM_TRIGGER);
        SFX.Play("ZARQ_WR_WhaleCheer");
    }

    private void OnCheered(string state)
    {
        // The leap raises the same event later, and would make the pup celebrate again.
        m_WhaleAnimationController.OnAnimationExited -= OnCheered;
        CurrentPayoffData.Show(whale: false, pup: true);
        if (Pup?.GetCharacterController<CharacterAnimationController>() is { } moves)
        {
            moves.TriggerAnimationEvent(eAnimationEvent.CELEBRATE, OnPupCelebrated);
        }
        else
        {
            // Without an animation controller nothing would call back, and the payoff would stop
            // here.
            OnPupCelebrated();
        }
    }

    private void OnPupCelebrated()
    {
        // The pup's animation may end after the payoff has been left; the whale must not leap
        // then.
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
        // At the top of the leap the treat is given and both cameras let go. The whale is moved to
        // its exit anchor only when submerged, so that the jump in position isn't seen.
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
        // Also drops ProcessAnimationEvents, in case the dive was never reported.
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
        // The form must suit the ground at the pup's anchor: on foot in a pedestrian zone, in the
        // vehicle elsewhere. After a swap the pair is placed again, as the first placing was done
        // with the former form.
        if (pup.IsOnFoot != isWalking)
        {
            Devorni.LogErrorFormat(DEVORNI_TAG, "The activity {0}'s payoff requires a different character form prefab, this should not happen", CurrentWorldObject?.SceneObject.Name);
            Locator.Get<CharacterService>()?.TrySwapCharacterForm(isWalking, isTransition: false);
            PlaceCharactersAtPayoffPosition(CurrentPayoffData.m_WhaleAnchor, CurrentPayoffData.m_PupAnchor);
        }
        // Pup is read again, since the one fetched above dates from before the swap. In a vehicle
        // the pup is put on the ground at once, and WhaleRodeoExitBehaviour later tests
        // PupOnGround to send it back.
        if (!isWalking && Pup is { IsOnFoot: false } vehicle)
        {
            Devorni.LogErrorFormat(DEVORNI_TAG, "The activity {0}'s payoff requires the character to be in vehicle prefab, this should not happen", CurrentWorldObject?.SceneObject.Name);
            vehicle.GetCharacterController<CharacterAnimationController>()?.UpdateAnimationRunners = true;
            vehicle.CharacterContext?.PupOnGround = false;
            IfAlive(vehicle.CharacterContext?.GetState(eCharacterStateID.PUP_TO_GROUND) as PupToGroundState)?.SnapPupToGround();
        }
    }

    /// <summary>
    /// Taking off a handler that isn't there does nothing in C#, so this may be called at any step
    /// and more than once.
    /// </summary>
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

/// <summary>The pup gets off on land, and the whale is out in the water.</summary>
public sealed class WhaleRodeoExitBehaviour : RodeoExitBehaviour
{
    private const string DEVORNI_TAG = "Rodeo Activity";

    [Authored, Needed]
    private WhaleRodeoPayoffBehaviour m_PayoffBehaviour;

    public override void ActivateBehavior()
    {
        var place = m_PayoffBehaviour.CurrentPayoffData;
        m_PayoffBehaviour.PlaceCharactersAtPayoffPosition(place.m_ExitPayoffWhaleAnchor, place.m_PupAnchor);
        place.Show(whale: false, pup: false);
        // A pup that stands beside its vehicle has to get in before the ride may end.
        if (Pup is { IsOnFoot: false, CharacterContext: { PupOnGround: true } vehicle })
        {
            Devorni.LogErrorFormat(DEVORNI_TAG, "The activity {0}'s payoff ends with the character to be in vehicle prefab, this should not happen", CurrentWorldObject?.SceneObject.Name);
            // Emptied first, so that no waiting action comes before the way back to the vehicle.
            vehicle.ClearActionQueue();
            vehicle.AddStateToActionQueue(eCharacterStateID.PUP_TO_VEHICLE);
            vehicle.AddStateToActionQueue(eCharacterStateID.MOVING, _ => Exit());
            vehicle.GoToNextStateInQueue();
            // The base is left out here, because Exit is called by the callback queued with
            // MOVING.
            return;
        }
        base.ActivateBehavior();
    }
}

/// <summary>Where somebody waits for the whale, there it is.</summary>
public class WhaleDetectionBehaviour : WorldObjectBehavior
{
    private const string IDLE_STATE_NAME = "Idle";

    [Authored, Needed]
    private Transform m_WhaleAnchor;

    [Authored, Needed]
    protected WorldObject m_WhaleWorldObject;

    [Authored]
    private WhaleRodeoPayoffBehaviour m_WhaleRodeoPayoffBehaviour;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        // A whale that is neither walking about nor in its Idle state stays where it is, so a ride
        // under way isn't broken off.
        if (IfAlive(caster)?.Character is { IsCurrentCharacter: true } && Alive(m_WhaleWorldObject) && m_WhaleWorldObject.Context is { } whale
            && (whale.GetBehaviour<RodeoWalkingBehaviour>() is { IsBehaviourActive: true } || whale.CurrentWorldObjectState?.StateId == IDLE_STATE_NAME))
        {
            Teleport();
        }
    }

    protected virtual void Teleport()
    {
        // The pose is set before the path is activated, as the path starts from where the whale
        // is.
        m_WhaleWorldObject.Transform.SetPose(m_WhaleAnchor.Position, m_WhaleAnchor.Rotation);
        // It finds its way on from there.
        IfAlive(m_WhaleWorldObject.Context?.CurrentWorldObjectState?.GetWorldObjectBehavior<RodeoFollowBezierBehaviour>())?.ActivateBehavior();
        IfAlive(m_WhaleRodeoPayoffBehaviour)?.UpdateCurrentPayoffData(this);
    }
}

/// <summary>The same for an animal that others follow.</summary>
public sealed class PigRodeoDetectionBehaviour : WhaleDetectionBehaviour
{
    [Authored]
    private FollowTransformController m_FollowTransformController;

    protected override void Teleport()
    {
        base.Teleport();
        // Comes after the base has moved the animal, so that the follower is brought to the new
        // place and not the old one.
        IfAlive(m_FollowTransformController)?.ForceSync();
    }
}
