using System.Collections.Generic;
using Engine;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Sound;

namespace ZARQ.Yard;

/// <summary>A vehicle that its pup can drive. Its wheels turn as fast as it really moves, whoever moves it.</summary>
public sealed class YardVehicle : SceneComponent
{
    private static readonly int s_speed = Animator.Hash("Speed");

    private Animator _animator;
    private PathAgent _agent;
    private PathObstacle _obstacle;
    private Vector3 _before;
    private List<YardPup> _pups;

    /// <summary>Comes when the vehicle is touched; none for one that always sits in it.</summary>
    [Authored]
    private YardPup _driver;

    /// <summary>Shows what the vehicle can do.</summary>
    [Authored]
    private TimelinePlayer _tool;

    [Authored]
    private SoundClip _toolSound;

    /// <summary>How high it goes with a driver in it; 0 for what drives.</summary>
    [Authored]
    private float _flight;

    /// <summary>Runs while somebody drives, higher and louder the faster it goes.</summary>
    [Authored]
    private SoundSource _motor;

    /// <summary>Where the driver sits.</summary>
    [Authored]
    public Vector3 Seat { get; private set; } = new(0, 0.55f, -0.45f);

    /// <summary>Shows the tool, and calls the driver if there is none. Returns who will go where the next touch says.</summary>
    public YardPup Touch()
    {
        _tool.Play();
        // As loud as ever, however softly the motor runs.
        IfAlive(_motor)?.PlayOnce(_toolSound, 1 / _motor.Volume);
        if (Alive(_driver) && _driver.Vehicle != this)
        {
            _driver.GetInto(this);
        }
        return _driver;
    }

    public void DriveTo(Vector3 place)
    {
        SetParked(false);
        _agent.SetDestination(YardRoom.Near(place, _agent));
    }

    public void TakeOff()
    {
        FlyAt(_flight);
        IfAlive(_motor)?.Play();
    }

    /// <summary>Stops and comes down. Returns where the driver can get out.</summary>
    public Vector3 Land()
    {
        _agent.ResetPath();
        var beside = Transform.ToWorld(new Vector3(-2.4f, 0)) + Vector3.Down * _agent.Height;
        FlyAt(0);
        IfAlive(_motor)?.Stop();
        SetParked(true);
        return PathWorld.Nearest(beside, 3, out var ground) ? ground : beside;
    }

    protected override void OnCreated()
    {
        _animator = GetComponent<Animator>();
        _agent = GetComponent<PathAgent>();
        _obstacle = GetComponent<PathObstacle>();
        SetParked(true);
        _before = Transform.Position;
    }

    protected override void OnFirstFrame() => _pups = Scenes.FindComponents<YardPup>();

    protected override void OnFrame()
    {
        if (Clock.Delta > 0)
        {
            _animator.SetFloat(s_speed, Vector3.Dot(Transform.Position - _before, Transform.Forward) / Clock.Delta);
        }
        _before = Transform.Position;
        if (_agent.ComponentEnabled && !_agent.HasPath && _agent.Velocity.Length < 0.01f)
        {
            SetParked(true);
        }
        if (_agent.Velocity.Length > 0.5f && _agent.Height < 1)
        {
            _pups.ForEach(pup => pup.MakeWayFor(Transform.Position, _agent.Velocity));
        }
        if (Alive(_motor))
        {
            var haste = _agent.Velocity.Length / _agent.Speed;
            _motor.Pitch = 0.8f + 0.45f * haste;
            _motor.Volume = 0.35f + 0.5f * haste;
        }
    }

    // As long as it stands, others go round it.
    private void SetParked(bool isParked)
    {
        _agent.ComponentEnabled = !isParked;
        _obstacle.ComponentEnabled = isParked;
    }

    private void FlyAt(float height)
    {
        if (_flight > 0)
        {
            Tweens.Kill(_agent);
            Tweens.To(() => _agent.Height, value => _agent.Height = value, height, 1.6f).WithEase(Ease.InOutSine).WithTarget(_agent);
        }
    }
}
