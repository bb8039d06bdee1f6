using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Paths;
using ZARQ.StateMachines;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.TrailPack.Character;

/// <summary>The bikers ride round their block, and look for a thing to borrow.</summary>
public abstract class BaseMovingState : ZQJActivityBaseState
{
    public const float FIXABLE_DISTANCE_THRESHOLD = 30;
    public const float PATH_POINT_DISTANCE_THRESHOLD = 2.5f;

    // In metres.
    private const float NearestGround = 4;

    private const float SecondsBetweenLooks = 0.5f;

    private const float CastFrom = 10;
    private const float LongestCast = 20;

    protected readonly List<TrailPackRepairController> m_FixableRepairControllers = [];

    private Vector3 m_CurrentMovePosition;

    // While no way leads there.
    private int? m_AwaitedPoint;
    private float m_WaitedFor;

    protected int NextPointIndex => (Riders.CurrentPointIndex + 1) % Riders.PathPoints.Count;

    private Characters.TrailPackService Riders => Controller.TrailPackService;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        GetAllFixables();
    }

    public override void OnBegin()
    {
        base.OnBegin();
        GetAllFixables();
        AtEnd(StopMovement);
        if (Controller?.NavigationController is { } navigation)
        {
            navigation.OnMovementDone += OnMoveDone;
            MoveToNextPoint();
        }
        Controller?.VehicleSfxController?.BypassStateCheck = true;
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (m_AwaitedPoint is { } point && (m_WaitedFor += deltaTime) > SecondsBetweenLooks)
        {
            MoveTo(point);
        }
        // The bikers borrow only one thing at a time.
        if (Controller is { FixableToBreak: null } controller && Riders.Loan is null)
        {
            controller.FixableToBreak = m_FixableRepairControllers.Find(fixable => Alive(fixable) && IsNear(fixable) && fixable is { IsRepaired: true, IsRested: true });
        }
    }

    /// <summary>Goes on after somebody else has moved or stopped them.</summary>
    public void ResumeMovement()
    {
        if (Controller?.NavigationController is { } navigation)
        {
            navigation.OnMovementDone += OnMoveDone;
            navigation.Resume();
            MoveToNextPoint();
        }
    }

    protected void StopMovement()
    {
        (m_CurrentMovePosition, m_AwaitedPoint) = (Vector3.Zero, null);
        if (Controller?.NavigationController is { } navigation)
        {
            navigation.OnMovementDone -= OnMoveDone;
            navigation.Stop();
        }
        Controller?.VehicleSfxController?.BypassStateCheck = false;
    }

    /// <summary>Areas come and go, and their things with them.</summary>
    protected void GetAllFixables()
    {
        m_FixableRepairControllers.Clear();
        m_FixableRepairControllers.AddRange((Controller?.FixableWorldObjects ?? []).Where(Alive).Select(static thing => thing.GetController<TrailPackRepairController>()).Where(Alive));
    }

    protected bool IsNear(TrailPackRepairController fixable)
        => Vector3.DistanceSquared(fixable.BeginBreakPosition.Position, Character.Transform.Position) < FIXABLE_DISTANCE_THRESHOLD * FIXABLE_DISTANCE_THRESHOLD;

    protected bool IsCurrentPointClosestToFixable(TrailPackRepairController fixable) => Riders.IsCurrentPointClosestToPosition(fixable.BeginBreakPosition.Position);

    protected void SetSpeed(float speed) => Controller?.SpeedController?.SetCurrentSpeed(speed);

    protected void SetToMaxSpeed()
    {
        if (Controller?.PlayerSpeedController is { } player)
        {
            SetSpeed(player.CurrentSpeed * Controller.ActivityStats.SpeedingStateMultiplier);
        }
    }

    protected virtual void MoveToNextPoint() => MoveTo(NextPointIndex);

    protected virtual void MoveToCurrentPoint() => MoveTo(Riders.CurrentPointIndex);

    protected void SendToCurrentPoint() => Riders.CurrentPointIndex = Riders.CurrentPointIndex == 0 ? Riders.PathPoints.Count - 1 : Riders.CurrentPointIndex - 1;

    protected virtual void OnMoveDone()
    {
        if (!IsCharacterCloseToMovePoint())
        {
            MoveToCurrentPoint();
            return;
        }
        Riders.CurrentPointIndex = NextPointIndex;
        GetAllFixables();
        if (Alive(Controller.FixableToBreak) && IsCurrentPointClosestToFixable(Controller.FixableToBreak))
        {
            OnEnd();
        }
        else
        {
            MoveToNextPoint();
        }
    }

    protected override void PlaySurpriseAnimation()
    {
        base.PlaySurpriseAnimation();
        if (Controller is { AnimationController: { } })
        {
            StopMovement();
        }
    }

    protected override void OnSurpriseAnimationDone()
    {
        base.OnSurpriseAnimationDone();
        if (Controller is { AnimationController: { } })
        {
            ResumeMovement();
        }
    }

    private bool IsCharacterCloseToMovePoint() => Vector3.Distance(Character.Transform.Position, m_CurrentMovePosition) <= PATH_POINT_DISTANCE_THRESHOLD;

    // The areas in which they are, and those between them and the point, go when the child is far away.
    private bool HasWayTo(int point)
        => Character.SceneObject.ActiveInHierarchy && PathWorld.Nearest(Character.Transform.Position, NearestGround, out _)
            && !(Controller.NavigationController.Agent is { IsActiveAndEnabled: true } agent && agent.Probe(Riders.PathPoints[point].Position, out _, out _) == PathResult.None);

    private void MoveTo(int point)
    {
        (m_AwaitedPoint, m_WaitedFor) = (HasWayTo(point) ? null : point, 0);
        if (m_AwaitedPoint is null)
        {
            m_CurrentMovePosition = FollowTerrainHelper.GetOnTerrainPosition(Controller.NavigationController.MoveTo(Riders.PathPoints[point].Position, false, true), CastFrom, LongestCast);
        }
    }
}
