using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A pumpkin to bowl with. It lies still until a pup comes, and shoots off where the lane begins.</summary>
public class PumpkinBallBehavior : BallBehavior
{
    /// <summary>So fast it rolls at the one it is meant for, in metres a second, and for so many seconds.</summary>
    private const float RollSpeed = 8;

    private const float RollTime = 2.5f;

    private readonly RayHit[] m_Hits = new RayHit[16];

    /// <summary>The object of that name is a pin.</summary>
    [Authored]
    protected string m_ScarecrowRigidbodyName = "ScarecrowPin_UnlockedParent";

    /// <summary>The additional speed of the pumpkin, as a multiple of its own.</summary>
    [Authored]
    protected float m_ExtraBowlingForce = 3;

    /// <summary>Here it doesn't stay when a run is over.</summary>
    [Authored]
    protected BoxCollider m_BowlingAreaBounds;

    private PumpkinBowlingBehaviour m_PumpkinBehaviour;
    private bool m_BowlingMode;
    private bool m_IsParked;
    private ScarecrowIdleBehaviour m_Meant;
    private float m_RollsFor;

    [AliveOrNull]
    public PumpkinBowlingBehaviour PumpkinBowlingBehaviour
    {
        get => IfAlive(m_PumpkinBehaviour);
        set => m_PumpkinBehaviour = value;
    }

    public bool BowlingMode
    {
        get => m_BowlingMode;
        set
        {
            m_BowlingMode = value;
            if (!value && Alive(m_BowlingAreaBounds) && m_BowlingAreaBounds.Bounds.Contains(Place) && !IsHidden)
            {
                StartHideOnGoal(startRespawnTimer: true);
            }
        }
    }

    /// <summary>A pumpkin that waits at its place can be kicked, although it is locked.</summary>
    public override bool IsLocked => base.IsLocked && !m_IsParked;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        Park();
    }

    public override void Respawn(bool snapIdle, bool playSpawnAudio)
    {
        base.Respawn(snapIdle, playSpawnAudio);
        Park();
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        WakeUp();
        base.OnWithinZone(caster);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        WakeUp();
        base.OnZoneUpdate(caster);
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        WakeUp();
        base.OnCollisionReceived(collisions);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!Alive(m_Meant))
        {
            return;
        }
        m_RollsFor += deltaTime;
        if (IsLocked || m_IsParked || !m_Meant.IsStanding || m_RollsFor > RollTime)
        {
            m_Meant = null;
            m_RigidBody.DetectsCollisions = !IsLocked;
            return;
        }
        // The pumpkin is steered to the scarecrow, even if it has bounced off something or the scarecrow was moved.
        const float Above = 0.3f;
        var way = (m_Meant.Place - Place) with { Y = 0 };
        m_RigidBody.Velocity = (way.Length > Above ? way.Normalized * RollSpeed : Vector3.Zero) with { Y = m_RigidBody.Velocity.Y };
        // The pumpkin flies over other scarecrows that stand before the meant one, and no pup on the lane stops it.
        const float High = 1.2f;
        m_RigidBody.DetectsCollisions = !IsWithinPup() && (Place.Y < High || way.Length < High);
    }

    public override Vector3 FindMeant(Vector3 pointedAt) => PumpkinBowlingBehaviour?.FindStanding(pointedAt) is { } pin ? pin.Place : pointedAt;

    /// <summary>The pumpkin always flies over things in the way.</summary>
    public override void Kick(Vector3 at, bool isHigh)
    {
        WakeUp();
        (m_Meant, m_RollsFor) = (PumpkinBowlingBehaviour?.FindStanding(at), 0);
        base.Kick(at, isHigh || IsWallBefore(at));
    }

    protected override void OnEntered(Collider other)
    {
        var name = other.SceneObject.Name;
        if (name == OBSTACLES_NAME)
        {
            base.OnEntered(other);
        }
        else if (PumpkinBowlingBehaviour is { } game && name == game.BowlingModeTriggerName)
        {
            if (!BowlingMode)
            {
                game.SetToBowlingMode();
                m_RigidBody.AddForce(m_RigidBody.Velocity * m_ExtraBowlingForce, ForceMode.Impulse);
            }
        }
        else if (!m_RigidBody.IsKinematic && !other.IsTrigger && other.Body is { IsKinematic: false } pin && pin.SceneObject.Name == m_ScarecrowRigidbodyName
            && (!Alive(m_Meant) || m_Meant.Owns(pin)))
        {
            PumpkinBowlingBehaviour?.Topple(pin, m_RigidBody.Velocity with { Y = 0 });
            StartHideOnGoal(startRespawnTimer: true);
        }
    }

    private bool IsWallBefore(Vector3 at)
    {
        var way = (at - Place) with { Y = 0 };
        var count = Queries.Ray(new Ray(Place, way.Normalized), m_Hits, way.Length);
        for (var i = 0; i < count; i++)
        {
            if (m_Hits[i].Collider.SceneObject.Name == OBSTACLES_NAME)
            {
                return true;
            }
        }
        return false;
    }

    private void Park()
    {
        if (!m_RigidBody.IsKinematic)
        {
            m_RigidBody.FrozenPosition = m_RigidBody.FrozenRotation = Axes.All;
            m_RigidBody.IsKinematic = true;
        }
        m_IsParked = true;
    }

    private void WakeUp()
    {
        if (m_IsParked)
        {
            m_IsParked = false;
            m_RigidBody.FrozenPosition = m_RigidBody.FrozenRotation = Axes.None;
            m_RigidBody.IsKinematic = false;
        }
    }
}
