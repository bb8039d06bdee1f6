using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Lets pups push its object about. It rolls only while one of them is near.</summary>
public class WorldObjectPushBehaviour : WorldObjectBehavior
{
    /// <summary>Up to here, in degrees between the pup's way and the thing, it goes where the pup goes; from the next on straight away from it.</summary>
    public const float STICKY_ANGLE_START = 25;

    public const float STICKY_ANGLE_END = 70;

    /// <summary>All that are pushed share it, or many would rattle.</summary>
    public const string TIMER_ID = "CollisionTime";

    public const float TIMER_COOLDOWN = 0.5f;

    private const float Moving = 0.01f;

    [Authored]
    protected RigidBody m_RigidBody;

    [Authored]
    protected float m_PhysicsActivationDistance = 4;

    [Authored]
    protected float m_ForceMultiplier = 10;

    [Authored]
    protected bool SetMaxInstensity;

    [Authored]
    protected float MaxIntensityOverride = 1;

    [Authored]
    protected List<string> m_RandomOnHitSounds = ["ZARQ_SB_GenericBump_1", "ZARQ_SB_GenericBump_2", "ZARQ_SB_GenericBump_3", "ZARQ_SB_GenericBump_4", "ZARQ_SB_GenericBump_5"];

    // The object has fallen to its place on the ground; only then it can be held there.
    private bool m_PhysicsPositionSet;

    public override eItemBehaviourType ItemBehaviourType => eItemBehaviourType.COLLIDE_ITEM;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_PhysicsPositionSet)
        {
            m_PhysicsPositionSet = false;
            SetPhysicsActive(false);
        }
        if (Alive(m_RigidBody) && (MathF.Abs(m_RigidBody.Velocity.X) > Moving || MathF.Abs(m_RigidBody.Velocity.Z) > Moving))
        {
            IfAlive(m_Context)?.UpdateFollowTerrain(deltaTime);
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        SetPhysicsActive(true);
        m_PhysicsPositionSet = true;
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        SetPhysicsActive(false);
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        IfAlive(m_Context)?.UpdateFollowTerrain(0);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        if (Alive(m_RigidBody) && caster.Character is { CharacterID: not (CharacterID.DummyOnFoot or CharacterID.DummyInVehicle) } pup)
        {
            SetPhysicsActive(Vector3.Distance(pup.Transform.Position, m_RigidBody.Transform.Position) <= m_PhysicsActivationDistance);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        SetPhysicsActive(false);
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        if (!Alive(m_RigidBody) || collisions.Count == 0)
        {
            return;
        }
        var collision = SelectCollisionData(collisions);
        ApplyForce(collision, GetForceDirection(collision), GetForceIntensity(collision), GetForcePosition(collision));
        ProcessBehaviour();
    }

    /// <summary>Level: where the pup goes, turned the more to the line between the two the more it only grazes the thing.</summary>
    protected virtual Vector3 GetForceDirection(WorldObjectCollisionHandler.sCollisionData collision)
    {
        var way = GetPupsWay(collision.Character);
        var line = Alive(collision.Character) ? (Transform.Position - collision.Character.Transform.Position with { Y = Transform.Position.Y }).Normalized : Vector3.Zero;
        if (way == Vector3.Zero || line == Vector3.Zero)
        {
            return line;
        }
        // Beyond the pup's way by as much again, since it slips off on that side.
        var beyond = Quaternion.FromTo(line, way) * way;
        var share = Maths.InverseLerp(STICKY_ANGLE_START, STICKY_ANGLE_END, Vector3.Angle(way, line));
        return (Vector3.Slerp(beyond, line, share) with { Y = 0 }).Normalized;
    }

    protected virtual float GetForceIntensity(WorldObjectCollisionHandler.sCollisionData collision)
    {
        var intensity = GetPupsVelocity(collision.Character).Length * m_ForceMultiplier;
        return SetMaxInstensity ? Math.Clamp(intensity, 0, MaxIntensityOverride) : intensity;
    }

    protected virtual Vector3 GetForcePosition(WorldObjectCollisionHandler.sCollisionData collision) => m_RigidBody.Transform.Position;

    protected virtual void ApplyForce(WorldObjectCollisionHandler.sCollisionData collision, Vector3 direction, float intensity, Vector3 position)
    {
        m_RigidBody.AddForceAt(direction * intensity, position);
        PlayCollisionAudio();
    }

    /// <summary>Plays the sound of a collision, once for a long push.</summary>
    protected virtual void PlayCollisionAudio()
    {
        if (Locator.Get<TimerService>() is not { } timers)
        {
            return;
        }
        if (timers.GetTimer(TIMER_ID) is not { IsStarted: true })
        {
            SFX.PlayRandom(m_RandomOnHitSounds);
        }
        timers.StartTimer(TIMER_ID, TIMER_COOLDOWN, null, keepPreviousCallbacks: true);
    }

    /// <summary>An inactive object can't be moved, not even by a slope.</summary>
    protected virtual void SetPhysicsActive(bool isActive)
    {
        if (Alive(m_RigidBody) && m_RigidBody.IsKinematic == isActive)
        {
            (m_RigidBody.FrozenPosition, m_RigidBody.FrozenRotation) = (isActive ? Axes.None : Axes.All, Axes.All);
            m_RigidBody.IsKinematic = !isActive;
        }
    }

    protected virtual WorldObjectCollisionHandler.sCollisionData SelectCollisionData(List<WorldObjectCollisionHandler.sCollisionData> collisions) => collisions[0];

    protected static Vector3 GetPupsWay(Character pup) => (GetPupsVelocity(pup) with { Y = 0 }).Normalized;

    private static Vector3 GetPupsVelocity(Character pup) => IfAlive(pup)?.GetCharacterController<NavigationController>()?.Velocity ?? Vector3.Zero;
}
