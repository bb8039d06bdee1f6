using System;
using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Navigation.AutoPilot;

/// <summary>
/// Brings a player softly to a stop at a place along the track, from whichever side: a gate on each makes it slow, and at the line of that
/// side it stands. Then it does nothing until <see cref="ActivateSlowGate"/>.
/// </summary>
public class AutoPilotZone : SceneComponent
{
    /// <summary>Seconds from a gate to a crawl.</summary>
    public const float TimeToSlow = 0.8f;

    public event Action<Player> OnPlayerArrived;
    public event Action OnPlayerHitSlowGate;

    /// <summary>Share of its full speed at which it crawls.</summary>
    public float SlowVelocityRatio = 0.2f;

    public PlayerDetector SlowDetector1;
    public PlayerDetector SlowDetector2;

    /// <summary>Stops vehicles that came through the first gate.</summary>
    public PlayerDetector StopDetector1;

    /// <summary>Stops vehicles that came through the second gate.</summary>
    public PlayerDetector StopDetector2;

    /// <summary>The gates are off until <see cref="ActivateSlowGate"/> is called.</summary>
    public bool DeactivateOnStart = true;

    /// <summary>A gate only slows down vehicles that drive in its own direction.</summary>
    public bool CheckDirection;

    private Player _player;
    private float _currentVelocityRatio = 1;

    /// <summary>The gate through which the vehicle came.</summary>
    public AutoPilotGateName EnterFromGate { get; private set; }

    /// <summary>The speed at the gate, as a share of the full speed.</summary>
    public float StartVelocityRatio { get; private set; } = 1;

    public bool IsGoingBackward { get; private set; }

    /// <summary>The vehicle is being slowed down.</summary>
    public bool SlowDownTrain { get; private set; }

    /// <summary>Seconds since the slowing down began.</summary>
    public float CurrentTime { get; private set; }

    public void ActivateSlowGate()
    {
        SetSlowGates(true);
        EnterFromGate = AutoPilotGateName.None;
    }

    public void DeactivateSlowGate() => SetSlowGates(false);

    public void DeactivateArrivalZone() => SetArrivalLines(false, false);

    /// <summary>Only this vehicle is stopped.</summary>
    public void SetTargetVehicle(VehicleBase vehicle)
    {
        IfAlive(StopDetector1)?.TargetVehicle = vehicle;
        IfAlive(StopDetector2)?.TargetVehicle = vehicle;
    }

    /// <summary>Ends the slowing down; the vehicle keeps its speed.</summary>
    public void StopAutomaticMouvement(Player player)
    {
        (SlowDownTrain, StartVelocityRatio) = (false, 1);
        player.IsAutoPilotOn = false;
    }

    /// <summary>Begins to slow a vehicle down from its current speed.</summary>
    public virtual void InitializePlayerSpeed(Player player)
    {
        (CurrentTime, SlowDownTrain) = (0, true);
        var speed = player.CurrentVelocity;
        IsGoingBackward = CheckDirection ? IsGoingBackward : speed < 0;
        StartVelocityRatio = speed / (CheckDirection || speed >= 0 ? player.MaxForwardVelocity : player.MaxBackwardVelocity);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (DeactivateOnStart)
        {
            SetSlowGates(false);
        }
        SetArrivalLines(false, false);
        EnterFromGate = AutoPilotGateName.None;
        IfAlive(SlowDetector1)?.OnPlayerEnter += OnSlowGate1;
        IfAlive(SlowDetector2)?.OnPlayerEnter += OnSlowGate2;
        IfAlive(StopDetector1)?.OnPlayerEnter += OnStop;
        IfAlive(StopDetector2)?.OnPlayerEnter += OnStop;
    }

    protected override void OnPhysicsStep()
    {
        base.OnPhysicsStep();
        if (!SlowDownTrain)
        {
            return;
        }
        CurrentTime += Clock.PhysicsStep;
        var done = CurrentTime / TimeToSlow;
        _currentVelocityRatio = Maths.Lerp(StartVelocityRatio, SlowVelocityRatio, done);
        if (done >= 1)
        {
            // The vehicle crawls on to the line where it is stopped.
            (_player, SlowDownTrain) = (null, false);
        }
        else if (Alive(_player))
        {
            _player.IsAutoPilotOn = true;
            _player.TargetVelocityRatio = IsGoingBackward ? -_currentVelocityRatio : _currentVelocityRatio;
        }
    }

    protected override void OnDestroyed()
    {
        IfAlive(SlowDetector1)?.OnPlayerEnter -= OnSlowGate1;
        IfAlive(SlowDetector2)?.OnPlayerEnter -= OnSlowGate2;
        IfAlive(StopDetector1)?.OnPlayerEnter -= OnStop;
        IfAlive(StopDetector2)?.OnPlayerEnter -= OnStop;
        base.OnDestroyed();
    }

    private static void SetActive(PlayerDetector detector, bool isActive) => IfAlive(detector)?.SceneObject.SetActive(isActive);

    private void OnSlowGate1(Player player) => OnSlowGate(player, SlowDetector1, AutoPilotGateName.Gate1);

    private void OnSlowGate2(Player player) => OnSlowGate(player, SlowDetector2, AutoPilotGateName.Gate2);

    private void OnSlowGate(Player player, PlayerDetector gate, AutoPilotGateName name)
    {
        _player = player;
        if (CheckDirection && player.Vehicle is { } vehicle && Vector3.Dot(vehicle.Transform.Forward, gate.Transform.Forward) < 0)
        {
            return;
        }
        EnterFromGate = name;
        SetArrivalLines(name == AutoPilotGateName.Gate1, name == AutoPilotGateName.Gate2);
        SetSlowGates(false);
        InitializePlayerSpeed(player);
        OnPlayerHitSlowGate?.Invoke();
    }

    private void OnStop(Player player)
    {
        (SlowDownTrain, StartVelocityRatio) = (false, 1);
        (player.TargetVelocityRatio, player.CurrentVelocity, player.IsAutoPilotOn) = (0, 0, false);
        OnPlayerArrived?.Invoke(player);
        SetSlowGates(false);
        SetArrivalLines(false, false);
    }

    private void SetSlowGates(bool isOn)
    {
        SetActive(SlowDetector1, isOn);
        SetActive(SlowDetector2, isOn);
    }

    private void SetArrivalLines(bool isFirstOn, bool isSecondOn)
    {
        SetActive(StopDetector1, isFirstOn);
        SetActive(StopDetector2, isSecondOn);
    }
}
