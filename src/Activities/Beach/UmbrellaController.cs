using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

public enum eUmbrellaState
{
    CLOSED = 0,
    OPEN = 1,
    SPIN = 2,
    BOOST_SPIN = 3,
}

/// <summary>On which side of the pup something stands as it passes.</summary>
public enum eRotationSide
{
    NONE = 0,
    LEFT = 1,
    RIGHT = 2,
}

/// <summary>A parasol that opens when a pup first brushes it, and spins each time after that.</summary>
public sealed class UmbrellaController : WorldObjectBaseController
{
    private const string OPEN_TRIGGER = "Open";
    private const string SPIN_TRIGGER = "Spin";
    private const string BOOST_SPIN_TRIGGER = "Boost_Spin";
    private const string REVERSED_SPIN_TRIGGER = "Reversed_Spin";
    private const string REVERSED_BOOST_SPIN_TRIGGER = "Reversed_Boost_Spin";

    private static readonly List<string> RANDOM_UMBRELLA_SPIN_SFX = ["ZARQ_Beach_UmbrellaSpin_1", "ZARQ_Beach_UmbrellaSpin_2", "ZARQ_Beach_UmbrellaSpin_3"];

    [Authored, Needed]
    private Animator m_UmbrellaAnimator;

    /// <summary>The treats that fall out when the parasol opens.</summary>
    [Authored]
    private WorldObjectPayoffBehaviour m_TreatPayoffBehaviour;

    /// <summary>Sits on it.</summary>
    [Authored]
    private SeagullController m_SeagullController;

    private readonly ManualUpdateTimer m_AnimationDurationTimer = new(0) { IsHandlingPauseManager = true };
    private eUmbrellaState m_CurrentState = eUmbrellaState.CLOSED;

    public UmbrellaController() => Run(m_AnimationDurationTimer, OnSpinAnimationDone);

    private static bool IsBoosting(Character pup)
        => pup.GetCharacterController<CharacterSpeedController>() is { IsTreatBoostActive: true } || pup.CurrentStateID == eCharacterStateID.BOOST;

    public override void OnObjectHidden()
    {
        base.OnObjectHidden();
        if (m_CurrentState == eUmbrellaState.OPEN)
        {
            IfAlive(m_SeagullController)?.TryShowSeagull();
        }
    }

    public void TryRotateUmbrella(Character pup, eRotationSide side)
    {
        if (m_CurrentState is eUmbrellaState.SPIN or eUmbrellaState.BOOST_SPIN || IfAlive(m_SeagullController) is { IsCurrentlyTakingOff: true })
        {
            return;
        }
        if (m_CurrentState == eUmbrellaState.OPEN)
        {
            SetUmbrellaState(IsBoosting(pup) ? eUmbrellaState.BOOST_SPIN : eUmbrellaState.SPIN, side);
            return;
        }
        SetUmbrellaState(eUmbrellaState.OPEN, eRotationSide.NONE);
        IfAlive(m_TreatPayoffBehaviour)?.TriggerBehavior();
        SandboxCollisionTelemetryGameEvent.SendEvent(WorldObject?.WorldObjectData);
    }

    private void SetUmbrellaState(eUmbrellaState state, eRotationSide side)
    {
        m_CurrentState = state;
        if (state == eUmbrellaState.OPEN)
        {
            Play("ZARQ_Beach_UmbrellaOpen");
            m_UmbrellaAnimator.SetTrigger(OPEN_TRIGGER);
            return;
        }
        var isFast = state == eUmbrellaState.BOOST_SPIN;
        Play(isFast ? "ZARQ_Beach_UmbrellaSpinBoost" : RANDOM_UMBRELLA_SPIN_SFX.GetRandomValue(null));
        m_UmbrellaAnimator.SetTrigger((isFast, side) switch
        {
            (true, eRotationSide.LEFT) => REVERSED_BOOST_SPIN_TRIGGER,
            (true, _) => BOOST_SPIN_TRIGGER,
            (false, eRotationSide.LEFT) => REVERSED_SPIN_TRIGGER,
            _ => SPIN_TRIGGER,
        });
        m_AnimationDurationTimer.Start(AnimationUtility.GetAnimationLength(m_UmbrellaAnimator, isFast ? BOOST_SPIN_TRIGGER : SPIN_TRIGGER));
        IfAlive(m_SeagullController)?.TryTriggerSeagullFlyAway();
    }

    private void Play(string sound) => ZARQAudioManager.Existing?.Play3DSFXAtPosition(SceneObject, ZARQAudioManager.eSfxType.SFX, Transform.Position, sound);

    // By itself it comes back to how it stood.
    private void OnSpinAnimationDone() => m_CurrentState = eUmbrellaState.OPEN;
}

/// <summary>Tells a parasol that a pup brushes it, and on which side.</summary>
public sealed class UmbrellaRotationBehaviour : WorldObjectBehavior
{
    private UmbrellaController m_UmbrellaController;
    private Character m_Beside;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_UmbrellaController = CurrentWorldObject?.GetController<UmbrellaController>();
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (IfAlive(caster)?.Character is { IsCurrentCharacter: true } pup)
        {
            m_Beside = pup;
            Brush(pup);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        if (IfAlive(caster)?.Character == m_Beside)
        {
            m_Beside = null;
        }
    }

    /// <summary>Called when the parasol is tapped. A pup that stands beside it already brushes it at once.</summary>
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (IfAlive(m_Beside) is { IsCurrentCharacter: true } pup)
        {
            Brush(pup);
        }
    }

    private void Brush(Character pup)
    {
        if (!Alive(m_UmbrellaController))
        {
            return;
        }
        var side = Vector3.Dot(Vector3.Cross(pup.Transform.Forward, Transform.Position - pup.Transform.Position), Transform.Up);
        if (side != 0)
        {
            m_UmbrellaController.TryRotateUmbrella(pup, side > 0 ? eRotationSide.LEFT : eRotationSide.RIGHT);
        }
    }
}

/// <summary>A gull that flies off when it is disturbed, and is back once nobody sees the place.</summary>
public sealed class SeagullController : WorldObjectBaseController
{
    private const int MAX_SEAGULL_COUNT = 2;
    private const string IDLE_TRIGGER = "Idle";
    private const string TAKE_OFF_TRIGGER = "TakeOff";
    private const string TAKEOFF_ANIM = "TakeOff";

    // In metres a second.
    private const float FLYING_SPEED = 4;

    /// <summary>The gulls on parasols, of which there are never many.</summary>
    private static readonly HashSet<SeagullController> s_onUmbrellas = [];

    [Authored]
    private List<string> m_RandomFlyAwaySFX = ["ZARQ_Beach_Seagull_1", "ZARQ_Beach_Seagull_2"];

    [Authored]
    private bool m_AddRandomRotation = true;

    /// <summary>Several that leave together call once.</summary>
    [Authored]
    private bool m_LimitAudioPlayed;

    [Authored, Needed]
    private SceneObject m_SeagullBody;

    [Authored]
    private SceneObject m_SeagullLegs;

    [Authored, Needed]
    private Transform m_SeagullTransform;

    [Authored, Needed]
    private Transform m_IdleAnchor;

    [Authored, Needed]
    private Transform m_TakeOffAnchor;

    private AnimationController m_AnimationController;

    public bool IsCurrentlyTakingOff { get; private set; }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_AnimationController = worldObject.GetController<AnimationController>();
        IfAlive(m_AnimationController)?.OnAnimationExited += OnTakeOffAnimDone;
        SetVisible(false);
    }

    public override void Dispose()
    {
        s_onUmbrellas.Remove(this);
        base.Dispose();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (IsCurrentlyTakingOff)
        {
            m_SeagullTransform.Position += m_SeagullTransform.Up * (FLYING_SPEED * deltaTime);
        }
    }

    public void ShowSeagull()
    {
        IsCurrentlyTakingOff = false;
        SetVisible(true);
        SetToAnim(m_IdleAnchor, IDLE_TRIGGER);
    }

    /// <summary>On a parasol there is always one, and now and then a second.</summary>
    public void TryShowSeagull()
    {
        if (m_SeagullBody.ActiveSelf)
        {
            return;
        }
        s_onUmbrellas.RemoveWhere(static gull => !Alive(gull));
        if (s_onUmbrellas.Count == 0 || (s_onUmbrellas.Count < MAX_SEAGULL_COUNT && SharedRandom.Range(0, 2) == 0))
        {
            s_onUmbrellas.Add(this);
            ShowSeagull();
        }
    }

    public void TryTriggerSeagullFlyAway()
    {
        if (!m_SeagullBody.ActiveSelf || IsCurrentlyTakingOff)
        {
            return;
        }
        IsCurrentlyTakingOff = true;
        SetToAnim(m_TakeOffAnchor, TAKE_OFF_TRIGGER);
        if (ZARQAudioManager.Existing is { } audio && m_RandomFlyAwaySFX.GetRandomValue(null) is { } call && !(m_LimitAudioPlayed && audio.Is3DSFXPlaying(audio.GetSFXClip(call))))
        {
            audio.Play3DSFXAtPosition(SceneObject, ZARQAudioManager.eSfxType.SFX, Transform.Position, call);
        }
    }

    private void OnTakeOffAnimDone(string state)
    {
        // One that was put back meanwhile stays.
        if (state == TAKEOFF_ANIM && IsCurrentlyTakingOff)
        {
            IsCurrentlyTakingOff = false;
            s_onUmbrellas.Remove(this);
            SetToAnim(m_IdleAnchor, IDLE_TRIGGER);
            SetVisible(false);
        }
    }

    private void SetToAnim(Transform anchor, string trigger)
    {
        m_SeagullTransform.SetParent(anchor);
        m_SeagullTransform.LocalPosition = Vector3.Zero;
        if (m_AddRandomRotation)
        {
            m_SeagullTransform.LocalEuler = new Vector3(0, SharedRandom.Range(0f, 360f), 0);
        }
        IfAlive(m_AnimationController)?.SetTrigger(trigger);
    }

    private void SetVisible(bool isVisible)
    {
        m_SeagullBody.SetActive(isVisible);
        IfAlive(m_SeagullLegs)?.SetActive(isVisible);
    }
}

/// <summary>A gull on a perch of its own.</summary>
public sealed class SeagullBehaviour : WorldObjectBehavior
{
    private SeagullController m_SeagullController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_SeagullController = CurrentWorldObject?.GetController<SeagullController>();
        IfAlive(m_SeagullController)?.ShowSeagull();
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        IfAlive(m_SeagullController)?.TryTriggerSeagullFlyAway();
    }

    public override void OnHidden()
    {
        base.OnHidden();
        IfAlive(m_SeagullController)?.ShowSeagull();
    }
}
