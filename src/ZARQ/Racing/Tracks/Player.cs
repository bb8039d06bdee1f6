/*
 * Works out a speed in each frame and moves the vehicle by it: OnFrame calls UpdateVelocity, then
 * Move, and updates the tap timer last. With Handle, CurrentVelocity approaches TargetVelocity,
 * which others such as AutoPilotZone set through TargetVelocityRatio. With Tap, the target is not
 * used: OnTap raises the speed, and it falls once TapDecelerationActive is set. Init must come
 * first, as it connects the timer and stores the values for ResetToInitialMaxVelocity. While there
 * is no live vehicle, OnFrame leaves the speed alone.
 */
using System;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Roded.Patterns.Observer;
using Roded.Timing;

namespace Roded.Gameplay.Tracks;

/// <summary>Gives a vehicle on a track its speed. Speeds are metres a second; one below zero goes backwards.</summary>
public class Player : SubjectObserver
{
    private const float SecondsFromLastTap = 0.5f;

    /// <summary>A button for developers.</summary>
    public bool ShowDebugButton;

    /// <summary>Pixels from the corner on the bottom right.</summary>
    public Vector2 DebugButtonOffset;

    [Authored]
    private PlayerDriveType _playerDriveType = PlayerDriveType.Handle;

    [Authored]
    private VehicleBase _vehicle;

    [Authored]
    private float _maxForwardVelocity = 30;

    /// <summary>
    /// Must not exceed the forward maximum, or Math.Clamp in UpdateVelocity throws.
    /// </summary>
    [Authored]
    private float _maxBackwardVelocity = -20;

    [Authored]
    private float _acceleration = 25;

    [Authored]
    private float _deceleration = 50;

    /// <summary>
    /// Above zero like the other rates, although the speed falls: MoveTowards takes an amount and
    /// finds the direction itself.
    /// </summary>
    [Authored]
    private float _backwardAcceleration = 25;

    [Authored]
    private float _tapAcceleration = 400;

    [Authored]
    private float _tapDeceleration = 10;

    private readonly Timer TapDecelerationStartTimer = new(SecondsFromLastTap);

    // The values that were last set as the usual ones, to which a boost or a slowdown goes back.
    private float InitialMaxForwardVelocity;
    private float InitialMaxBackwardVelocity;
    private float InitialAcceleration;
    private float InitialDeceleration;
    private float InitialBackwardAcceleration;
    private float InitialTapAcceleration;
    private float InitialTapDeceleration;

    private float _targetVelocityRatio;

    public PlayerDriveType CurrentPlayerDriveType
    {
        get => _playerDriveType;
        set
        {
            _playerDriveType = value;
            // A vehicle that changes to Tap keeps its speed until the timer has run out, instead
            // of slowing down at once.
            TapDecelerationActive = false;
            if (value != PlayerDriveType.Tap)
            {
                TapDecelerationStartTimer.Stop();
            }
            else if (!TapDecelerationStartTimer.IsStarted)
            {
                TapDecelerationStartTimer.Start();
            }
        }
    }

    [AliveOrNull]
    public VehicleBase Vehicle
    {
        get => IfAlive(_vehicle);
        set => _vehicle = value;
    }

    public float MaxForwardVelocity { get => _maxForwardVelocity; set => _maxForwardVelocity = value; }

    /// <summary>Below zero.</summary>
    public float MaxBackwardVelocity { get => _maxBackwardVelocity; set => _maxBackwardVelocity = value; }

    public float Acceleration { get => _acceleration; set => _acceleration = value; }

    public float Deceleration { get => _deceleration; set => _deceleration = value; }

    public float BackwardAcceleration { get => _backwardAcceleration; set => _backwardAcceleration = value; }

    public float TapAcceleration { get => _tapAcceleration; set => _tapAcceleration = value; }

    public float TapDeceleration { get => _tapDeceleration; set => _tapDeceleration = value; }

    /// <summary>Anybody may change it: the next frame goes on from there.</summary>
    public float CurrentVelocity { get; set; }

    /// <summary>To which the lever brings it.</summary>
    public float TargetVelocity { get; set; }

    /// <summary>The same as a share of the fastest, forward or back.</summary>
    public float TargetVelocityRatio
    {
        get => _targetVelocityRatio;
        set
        {
            _targetVelocityRatio = Math.Clamp(value, -1, 1);
            // The maximum for going back is itself negative, so the product of two negatives needs
            // the minus: -0.5 with -20 gives -10. The result is fixed here; a later change of a
            // maximum reaches TargetVelocity only when the ratio is set again.
            TargetVelocity = value >= 0 ? MaxForwardVelocity * value : -(MaxBackwardVelocity * value);
        }
    }

    /// <summary>A zone of the track drives it.</summary>
    public bool IsAutoPilotOn { get; set; }

    public float TotalDistance { get; set; }

    /// <summary>No tap has come for a while.</summary>
    public bool TapDecelerationActive { get; private set; } = true;

    /// <summary>Remembers how fast it may be, for <see cref="ResetToInitialMaxVelocity"/>.</summary>
    public virtual void Init()
    {
        (InitialMaxForwardVelocity, InitialMaxBackwardVelocity) = (MaxForwardVelocity, MaxBackwardVelocity);
        (InitialAcceleration, InitialDeceleration, InitialBackwardAcceleration) = (Acceleration, Deceleration, BackwardAcceleration);
        (InitialTapAcceleration, InitialTapDeceleration) = (TapAcceleration, TapDeceleration);
        TapDecelerationStartTimer.IsHandlingPauseManager = true;
        // Removed before it is added, so that calling Init again does not connect the handler
        // twice.
        TapDecelerationStartTimer.Completed -= OnTapDecelerationStartTimerDone;
        TapDecelerationStartTimer.Completed += OnTapDecelerationStartTimerDone;
    }

    /// <summary>
    /// Also makes full forward speed the target, so with Handle the vehicle speeds up towards it
    /// from its current speed. Before Init the stored values are all 0, and the vehicle would be
    /// left with no speed to reach.
    /// </summary>
    public void ResetToInitialMaxVelocity()
    {
        (MaxForwardVelocity, MaxBackwardVelocity) = (InitialMaxForwardVelocity, InitialMaxBackwardVelocity);
        (Acceleration, Deceleration, BackwardAcceleration) = (InitialAcceleration, InitialDeceleration, InitialBackwardAcceleration);
        (TapAcceleration, TapDeceleration) = (InitialTapAcceleration, InitialTapDeceleration);
        (_targetVelocityRatio, TargetVelocity, TapDecelerationActive) = (1, InitialMaxForwardVelocity, false);
    }

    public void OnTap()
    {
        if (_playerDriveType == PlayerDriveType.Tap)
        {
            TapDecelerationActive = false;
            TapDecelerationStartTimer.Start();
            // The gain depends on the length of the frame: 400 over 0.02 seconds adds 8 metres a
            // second.
            CurrentVelocity = MathF.Min(MaxForwardVelocity, CurrentVelocity + TapAcceleration * Clock.Delta);
        }
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (ShowDebugButton && BuildInfo.IsDevelopmentBuild)
        {
            AddComponent<PlayerPage>().Player = this;
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (Vehicle is null)
        {
            return;
        }
        UpdateVelocity();
        if (CurrentVelocity != 0)
        {
            Move();
        }
        if (_playerDriveType == PlayerDriveType.Tap)
        {
            TapDecelerationStartTimer.ManagedUpdate();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TapDecelerationStartTimer.Dispose();
    }

    /// <summary>
    /// Expects a live vehicle, which OnFrame has checked, because the Handle branch uses the field
    /// directly.
    /// </summary>
    protected virtual void UpdateVelocity()
    {
        if (_playerDriveType == PlayerDriveType.Tap && TapDecelerationActive)
        {
            // Stops at zero, so a tapped vehicle does not roll backwards. At a rate of 10 it takes
            // 3 seconds from 30 to a standstill.
            CurrentVelocity = MathF.Max(0, CurrentVelocity - TapDeceleration * Clock.Delta);
        }
        else if (_playerDriveType == PlayerDriveType.Handle && CurrentVelocity != TargetVelocity)
        {
            // A rising speed uses Acceleration, even from -10 to 0. A falling one uses
            // Deceleration until the vehicle is marked as going backwards, then
            // BackwardAcceleration: on the way from 10 to -10 it loses 50 a second down to zero
            // and 25 after that.
            var rate = CurrentVelocity < TargetVelocity ? Acceleration : _vehicle.IsGoingBackwards ? BackwardAcceleration : Deceleration;
            CurrentVelocity = Math.Clamp(Maths.MoveTowards(CurrentVelocity, TargetVelocity, rate * Clock.Delta), MaxBackwardVelocity, MaxForwardVelocity);
            // Zero has no direction, so a standing vehicle keeps the mark of its last one.
            if (CurrentVelocity != 0)
            {
                _vehicle.IsGoingBackwards = CurrentVelocity < 0;
            }
        }
    }

    /// <param name="customDeltaTime">NaN for the time of the frame.</param>
    protected virtual void Move(float customDeltaTime = float.NaN)
    {
        // NaN marks a missing argument, since Clock.Delta is no constant and cannot be the default
        // value.
        var step = (float.IsNaN(customDeltaTime) ? Clock.Delta : customDeltaTime) * CurrentVelocity;
        var total = TotalDistance + step;
        TotalDistance = MathF.Max(0, total);
        _vehicle.MoveBy(total < 0 ? total : step);
    }

    protected virtual void OnTapDecelerationStartTimerDone(ITimer timer) => TapDecelerationActive = true;
}
