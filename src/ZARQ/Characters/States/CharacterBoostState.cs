using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.StateMachines;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>A pad on the road has shot the pup forward.</summary>
public class CharacterBoostState : CharacterState
{
    public const float FORWARD_DISTANCE_TO_RESET_EACH_FRAME = 3;

    private readonly ManualUpdateTimer m_BoostTimer = new(0) { IsHandlingPauseManager = true };
    private CollisionController m_CollisionController;
    private NavigationController m_NavigationController;
    private CharacterSpeedController m_SpeedController;
    private BoostPadBehaviour m_CurrentBoostPad;

    public CharacterBoostState() => Run(m_BoostTimer, OnBoostTimerDone);

    /// <summary>The one before it may boost again.</summary>
    [AliveOrNull]
    public BoostPadBehaviour CurrentBoostPad
    {
        get => IfAlive(m_CurrentBoostPad);
        set
        {
            OnDoneWithBoostCurrentPad();
            m_CurrentBoostPad = value;
        }
    }

    private Vector3 Ahead
    {
        get
        {
            var place = CurrentCharacter.Transform;
            return place.Position + place.Forward * FORWARD_DISTANCE_TO_RESET_EACH_FRAME;
        }
    }

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_CollisionController = GetController<CollisionController>();
        m_NavigationController = GetController<NavigationController>();
        m_SpeedController = GetController<CharacterSpeedController>();
        m_BoostTimer.StartTime = IfAlive(m_SpeedController)?.StatsModifiers?.BoostDuration ?? 0;
    }

    public override void OnBegin()
    {
        base.OnBegin();
        AtEnd(OnDoneWithBoostCurrentPad);
        ClearCachedBehaviours();
        TriggerBoost();
    }

    public virtual void TriggerBoost()
    {
        if (CurrentCharacterContext is not { } context)
        {
            return;
        }
        if (context.CurrentCharacterState != this)
        {
            context.SetState(this);
            return;
        }
        m_BoostTimer.Start();
        Locator.Get<TouchNavigationService>()?.UpdateDestinationVisual(false, true, Vector3.Zero, false);
        IfAlive(m_SpeedController)?.TriggerBoost(TurnWithPad());
        MoveForward();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        MoveForward();
        IfAlive(m_CollisionController)?.DoCollisionCast();
    }

    public void OnDoneWithBoostCurrentPad()
    {
        CurrentBoostPad?.EnableBoostPad();
        m_CurrentBoostPad = null;
    }

    // Whether the pad leads to a place.
    private bool TurnWithPad()
    {
        if (CurrentBoostPad is not { } pad)
        {
            return false;
        }
        var pup = CurrentCharacter.Transform;
        var isOpposite = pad.IsBidirectional && Vector3.Dot(pad.Transform.Forward, pup.Forward) < 0;
        var destination = isOpposite ? pad.OppositionDestination : pad.Destination;
        if (Alive(destination))
        {
            pup.LookAt(destination.Position);
            return true;
        }
        pup.Rotation = isOpposite ? pad.OppositeDirectionEulerAngle.Rotation : pad.Transform.Rotation;
        return false;
    }

    private void MoveForward() => IfAlive(m_NavigationController)?.MoveTo(Ahead, false, true);

    private void OnBoostTimerDone()
    {
        CurrentCharacter.ManualMoveDestination = Ahead;
        GoToState(eCharacterStateID.MOVING);
    }
}
