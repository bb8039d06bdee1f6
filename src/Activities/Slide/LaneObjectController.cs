using System;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Minigames;
using ZARQ.Racing;

namespace ZARQ.WorldObjects;

/// <summary>A thing in a lane, which turns and bobs, and is collected or hit.</summary>
public sealed class LaneObjectController : WorldObjectBaseController
{
    /// <summary>Seconds for a turn.</summary>
    public const float ROTATION_DURATION = 4;

    /// <summary>For things that can be collected.</summary>
    [Authored]
    private CollectibleToTreatCounterBehaviour m_CounterBehaviour;

    [Authored]
    private Transform m_RotationAnchor;

    [Authored]
    private bool m_DoHovering;

    [Authored]
    private Transform m_HoveringAnchor;

    /// <summary>Half the height to which it rises, in metres.</summary>
    [Authored]
    private float m_MaxHoveringHeight = 0.5f;

    [Authored]
    private float m_HoveringSpeed = 1;

    [Authored]
    private DynamicPathMinigameSettings m_MinigameSettings;

    [Authored]
    private bool m_IsGoldenCollectible;

    /// <summary>The state in which it stops turning.</summary>
    [Authored]
    private string m_StopRotationStateID = "TreatToMeter";

    /// <summary>The state when a vehicle hits it.</summary>
    [Authored]
    private string m_CollisionStateID = "CollidedState";

    /// <summary>The next state if the hit counts.</summary>
    [Authored]
    private WorldObjectState m_OnCollisionSuccessfulState;

    /// <summary>The next state if the hit doesn't count.</summary>
    [Authored]
    private WorldObjectState m_OnCollisionFailedState;

    private WorldObjectState m_StateToChangeOnUpdate;
    private DynamicTrackMovementHandler m_MovementHandler;
    private bool m_IsStill;
    private float m_StartHeight;
    private float m_sineT;

    [AliveOrNull]
    public CollectibleToTreatCounterBehaviour CounterBehaviour => IfAlive(m_CounterBehaviour);

    /// <summary>The vehicle that may hit it.</summary>
    public DynamicTrackMovementHandler MovementHandler
    {
        set => m_MovementHandler = value;
    }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        if (CounterBehaviour is { } counter && Alive(m_MinigameSettings))
        {
            counter.Score = m_IsGoldenCollectible ? m_MinigameSettings.ScorePerGoldenCollectible : m_MinigameSettings.ScorePerCollectible;
        }
        m_StartHeight = m_DoHovering && Alive(m_HoveringAnchor) ? m_HoveringAnchor.LocalPosition.Y : 0;
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (!m_IsStill && Alive(m_RotationAnchor) && _worldObject.IsVisibleOnScreen(allVisible: true))
        {
            SetRotation();
            SetHovering();
        }
        if (Alive(m_StateToChangeOnUpdate))
        {
            var next = m_StateToChangeOnUpdate;
            m_StateToChangeOnUpdate = null;
            _worldObject.SetInitialState(next);
        }
    }

    protected override void OnStateBegin(string state)
    {
        base.OnStateBegin(state);
        if (state == m_CollisionStateID)
        {
            CheckCollision();
        }
        // An object that comes from a pool begins to turn again.
        m_IsStill = state == m_StopRotationStateID;
    }

    // All of them in step, whichever way their piece of track goes.
    private void SetRotation()
        => m_RotationAnchor.LocalEuler = new Vector3(0, (float)(Clock.RealTime % ROTATION_DURATION) / ROTATION_DURATION * 360 - _worldObject.Transform.Euler.Y, 0);

    private void SetHovering()
    {
        if (m_DoHovering && Alive(m_HoveringAnchor))
        {
            m_sineT = (m_sineT + Clock.Delta * m_HoveringSpeed) % MathF.Tau;
            m_HoveringAnchor.LocalPosition = m_HoveringAnchor.LocalPosition with { Y = m_StartHeight + (MathF.Sin(m_sineT) + 1) * m_MaxHoveringHeight };
        }
    }

    private void CheckCollision()
    {
        if (!Alive(m_MovementHandler) || m_MovementHandler.IsInvulnerable || m_MinigameSettings is not CollectibleSlideMinigameSettings settings)
        {
            m_StateToChangeOnUpdate = m_OnCollisionFailedState;
            return;
        }
        m_MovementHandler.TriggerSlowdown(settings);
        m_StateToChangeOnUpdate = m_OnCollisionSuccessfulState;
    }
}
