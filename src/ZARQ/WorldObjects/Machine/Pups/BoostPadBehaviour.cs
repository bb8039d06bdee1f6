using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Shoots vehicles that drive over it forward. On a pad for both directions a light runs along the lamps, to and fro.</summary>
public sealed class BoostPadBehaviour : WorldObjectBehavior, ISpeaker
{
    private enum eBoostLightUpState
    {
        NONE = 0,
        Right = 1,
        CooldownRight = 2,
        Left = 3,
        CooldownLeft = 4,
    }

    private const string BOOST_ANIMATION_KEY = "Boost";
    private const string DEFAULT_MOTO_SFX = "ZARQ_MotoTP_Boost";

    // Seconds until the same sound can play again: that of the first boost, and that of a pad.
    private const float FIRST_BOOST_COOLDOWN = 1.3f;
    private const float PAD_COOLDOWN = 0.1f;

    /// <summary>Off while a pup is being shot forward.</summary>
    [Authored]
    private Collider m_Collider;

    [Authored]
    private Transform m_Destination;

    [Authored]
    private List<FollowTerrainBehavior> m_FollowTerrainBehaviors = [];

    [Authored]
    private bool m_PlayVOOnEnd;

    [Authored]
    private string m_VOToPlayOnEnd;

    [Authored]
    private CharacterNameToStringDictionary m_MotoCharacterSFX = new() { [CharacterName.NONE] = DEFAULT_MOTO_SFX, [CharacterName.MOTO_FERROX] = "ZARQ_MotoTP_VQBoost" };

    /// <summary>Vehicles may come from both sides.</summary>
    [Authored]
    private bool m_IsBidirectional;

    [Authored]
    private Transform m_OppositionDestination;

    [Authored]
    private List<Renderer> m_RenderersToLightUp = [];

    [Authored]
    private SceneObject m_LightUpObject;

    /// <summary>Seconds at each lamp.</summary>
    [Authored]
    private float m_LightUpDuration = 0.1f;

    /// <summary>Seconds of darkness at each end.</summary>
    [Authored]
    private float m_NoLightDuration = 0.5f;

    /// <summary>Acts where the pup has come to when the boost is over.</summary>
    [Authored]
    private WorldObjectBehavior m_BehaviourToTriggerOnEnd;

    /// <summary>The animator of the pad; one with loaded looks uses theirs.</summary>
    [Authored]
    private Animator m_Animator;

    [Authored]
    private bool m_PlayBoostPadSFX = true;

    private readonly ManualUpdateTimer m_LightUpTimer = new(0) { IsHandlingPauseManager = true };
    private Transform m_OppositeDirectionEulerAngle;
    private int m_CurrentLightUpIndex;
    private eBoostLightUpState m_BoostLightUpState = eBoostLightUpState.Right;

    public BoostPadBehaviour() => Run(m_LightUpTimer, OnLightUpTimerDone);

    [AliveOrNull]
    public Transform Destination => m_Destination;

    public bool IsBidirectional => m_IsBidirectional;

    [AliveOrNull]
    public Transform OppositionDestination => m_OppositionDestination;

    /// <summary>Turned the way of a vehicle that comes from the other side.</summary>
    [AliveOrNull]
    public Transform OppositeDirectionEulerAngle => m_OppositeDirectionEulerAngle;

    public bool PlayBoostPadSFX { get => m_PlayBoostPadSFX; set => m_PlayBoostPadSFX = value; }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        foreach (var ground in m_FollowTerrainBehaviors)
        {
            ground.Initialize();
        }
        if (!m_IsBidirectional)
        {
            return;
        }
        m_OppositeDirectionEulerAngle = new SceneObject(nameof(OppositeDirectionEulerAngle), Transform).Transform;
        m_OppositeDirectionEulerAngle.LocalEuler = new Vector3(0, 180, 0);
        IfAlive(m_LightUpObject)?.SetActive(false);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_IsBidirectional && Alive(m_LightUpObject) && m_RenderersToLightUp.Count > 0)
        {
            m_LightUpTimer.Start(m_LightUpDuration);
        }
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        if (collisions[0].Character == Pup && (Pup?.CurrentStateID == eCharacterStateID.MOVE_BY_OTHER || Locator.Get<SandboxCameraService>()?.Spotlight.IsPupPassing(CurrentWorldObject) == true))
        {
            // It would never get to what the child has touched, or miss what it is being told.
            return;
        }
        // The pad boosts whichever pup drives over it, not the one that is played.
        ZoneTriggeringCharacter = collisions[0].Character;
        TriggerBehavior();
        ZoneTriggeringCharacter = null;
    }

    public override void OnNewVisualLoaded(SceneObject asset)
    {
        base.OnNewVisualLoaded(asset);
        m_Animator = asset.GetComponent<Animator>();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup is not { } character
            || character.GetCharacterController<NavigationController>() is not { Agent: { IsOnGround: true } })
        {
            return;
        }
        var isAgainst = Vector3.Dot(Transform.Forward, character.Transform.Forward) < 0;
        if (isAgainst && !m_IsBidirectional)
        {
            return;
        }
        if (Alive(m_Animator))
        {
            m_Animator.Transform.LocalEuler = new Vector3(0, isAgainst ? 180 : 0, 0);
            m_Animator.SetTrigger(BOOST_ANIMATION_KEY);
        }
        // A pup that can't be shot forward just now leaves the pad as it is.
        EnableCollider(!character.CharacterContext.CanTransitionToState(eCharacterStateID.BOOST));
        character.CharacterContext.TriggerBoost(this);
        if (m_PlayBoostPadSFX)
        {
            PlaySFX(character.CharacterName);
        }
        WorldObjectInteractionGameEvent.SendEvent(this, CurrentWorldObject, WorldObjectInteractionGameEvent.eEventType.BEGIN);
    }

    /// <summary>The vehicle is through; the next one may come.</summary>
    public void EnableBoostPad()
    {
        if (m_PlayVOOnEnd)
        {
            VOController.TryPlayPerSessionVO(m_VOToPlayOnEnd, 1);
        }
        IfAlive(m_BehaviourToTriggerOnEnd)?.TriggerBehavior();
        EnableCollider(true);
    }

    private void EnableCollider(bool isEnabled)
    {
        if (Alive(m_Collider))
        {
            m_Collider.ComponentEnabled = isEnabled;
        }
    }

    private void PlaySFX(CharacterName characterName)
    {
        if (GameConstants.GetWorld(characterName) == World.BRUMBO)
        {
            SFX.Play(m_MotoCharacterSFX.TryGetValue(characterName, out var own) || m_MotoCharacterSFX.TryGetValue(CharacterName.NONE, out own) ? own : DEFAULT_MOTO_SFX);
        }
        else if (!ZARQAudioManager.IsInstanceNull)
        {
            ZARQAudioManager.Instance.PlaySFXWithCooldown("ZARQ_Car_1stBoost", FIRST_BOOST_COOLDOWN);
            ZARQAudioManager.Instance.PlaySFXWithCooldown(characterName == CharacterName.LIRRA ? "ZARQ_Car_LirraBoostRing" : "ZARQ_Car_BoostPad", PAD_COOLDOWN);
        }
    }

    private void OnLightUpTimerDone()
    {
        m_RenderersToLightUp.ForEach(static lamp => lamp.ComponentEnabled = true);
        m_LightUpObject.SetActive(true);
        var step = m_BoostLightUpState is eBoostLightUpState.Right or eBoostLightUpState.CooldownLeft ? 1 : -1;
        if (m_CurrentLightUpIndex < 0 || m_CurrentLightUpIndex >= m_RenderersToLightUp.Count)
        {
            // Dark for a moment, then back from the same lamp.
            m_BoostLightUpState = step > 0 ? eBoostLightUpState.CooldownRight : eBoostLightUpState.CooldownLeft;
            m_LightUpObject.SetActive(false);
            m_CurrentLightUpIndex -= step;
            m_LightUpTimer.Start(m_NoLightDuration);
            return;
        }
        m_BoostLightUpState = step > 0 ? eBoostLightUpState.Right : eBoostLightUpState.Left;
        MoveLightUpObjectToCurrentIndex();
        m_CurrentLightUpIndex += step;
        m_LightUpTimer.Start(m_LightUpDuration);
    }

    private void MoveLightUpObjectToCurrentIndex()
    {
        var lamp = m_RenderersToLightUp[m_CurrentLightUpIndex];
        m_LightUpObject.Transform.SetParent(lamp.Transform, keepWorldPose: false);
        m_LightUpObject.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        m_LightUpObject.Transform.LocalScale = Vector3.One;
        lamp.ComponentEnabled = false;
    }
}
