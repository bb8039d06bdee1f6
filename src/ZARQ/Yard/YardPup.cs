using System;
using System.Linq;
using Engine;
using Engine.Drawing;
using Engine.Frame;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Sound;
using ZARQ.Characters;

namespace ZARQ.Yard;

/// <summary>A pup that goes where it is sent, on foot or in its vehicle, and is glad to be touched.</summary>
public sealed class YardPup : SceneComponent
{
    private const float Reach = 3;
    private const float HopTime = 0.45f;

    private static readonly int s_speed = Animator.Hash("Speed");
    private static readonly int s_sits = Animator.Hash("Sits");

    private const float Stride = 0.75f;
    private const float VehicleRoom = 2.2f;
    private const float LookTime = 2.5f;
    private const float TurnsBackAfter = 1.2f;

    private Animator _animator;
    private PathAgent _agent;
    private Transform _home;

    // On the way to it.
    private YardVehicle _wanted;

    // Where it was sent while it was still in the air.
    private Vector3? _next;

    private YardVoice _voice;

    // Turned to what was touched last, for a while.
    private Transform _head;
    private Vector3 _seen;
    private float _looksFor;
    private float _gaze;
    private Quaternion? _posed;

    private float _walked;

    // At first it stays turned as it was placed.
    private float _idleFor = TurnsBackAfter;

    private float _patience = SharedRandom.Range(4f, 20f);

    [Authored]
    private SoundSource _steps;

    /// <summary>Who it is: the one its object is named after.</summary>
    public CharacterName Name => Enum.TryParse<CharacterName>(SceneObject.Name, true, out var name) ? name : CharacterName.NONE;

    /// <summary>The one it sits in, or none.</summary>
    public YardVehicle Vehicle { get; private set; }

    public void GoTo(Vector3 place)
    {
        _wanted = null;
        Tweens.Kill(_agent);
        if (Alive(Vehicle))
        {
            Vehicle.DriveTo(place);
        }
        else if (!_agent.ComponentEnabled)
        {
            _next = place;
        }
        else
        {
            _animator.SetBool(s_sits, false);
            _agent.SetDestination(YardRoom.Near(place, _agent));
        }
    }

    /// <summary>Turns the head to it for a moment.</summary>
    public void LookAt(Vector3 place) => (_seen, _looksFor) = (place, LookTime);

    /// <summary>Runs to a vehicle and hops in.</summary>
    public void GetInto(YardVehicle vehicle)
    {
        GoTo(vehicle.Transform.Position);
        _wanted = vehicle;
    }

    /// <summary>Jumps out of the way when it stands in that of a vehicle.</summary>
    public void MakeWayFor(Vector3 vehicle, Vector3 velocity)
    {
        var heading = velocity.Normalized;
        var way = Transform.Position - vehicle;
        var ahead = Vector3.Dot(way, heading);
        var side = way - heading * ahead;
        side.Y = 0;
        if (!_agent.ComponentEnabled || _agent.HasPath || ahead < 0 || ahead > 2 + velocity.Length * 0.8f || side.Length > VehicleRoom - 0.3f)
        {
            return;
        }
        var away = side.Length > 0.1f ? side.Normalized : Vector3.Cross(Vector3.Up, heading);
        _agent.SetDestination(Transform.Position + away * (VehicleRoom - side.Length));
        _animator.SetBool(s_sits, false);
        _animator.SetTrigger("Jump");
        LookAt(vehicle);
    }

    /// <summary>Touched on foot it answers; touched in its vehicle it gets out.</summary>
    public void Greet()
    {
        if (Alive(Vehicle))
        {
            GetOut();
        }
        else
        {
            _wanted = null;
            _agent.ResetPath();
            FaceChild();
        }
        _animator.SetTrigger(SharedRandom.Value < 0.5f ? "Bark" : "Cheer");
        IfAlive(_voice)?.Speak();
    }

    protected override void OnCreated()
    {
        _animator = GetComponent<Animator>();
        _agent = GetComponent<PathAgent>();
        _voice = GetComponent<YardVoice>();
        _home = Transform.Parent;
        _head = GetComponentsInChildren<Transform>().FirstOrDefault(static bone => bone.SceneObject.Name == "Head");
    }

    protected override void OnFrame()
    {
        // Back to how it was posed: not every move poses the head anew, and it would turn on and on.
        if (_posed is { } posed && Alive(_head))
        {
            _head.LocalRotation = posed;
        }
        if (GamePause.Holds(SceneObject))
        {
            return;
        }
        _animator.SetFloat(s_speed, _agent.Velocity.Length);
        // Where it can't come nearer, it hops further.
        if (Alive(_wanted) && (Vector3.Distance(Transform.Position, _wanted.Transform.Position) < Reach || !_agent.HasPath))
        {
            Sit(_wanted);
        }
        Step();
        Wait();
    }

    protected override void OnLateFrame()
    {
        if (!Alive(_head))
        {
            return;
        }
        if (!GamePause.Holds(SceneObject))
        {
            _looksFor -= Clock.Delta;
        }
        var way = Transform.DirectionToLocal(_seen - Transform.Position);
        var wanted = _looksFor > 0 ? Math.Clamp(MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, -55, 55) : 0;
        _gaze += (wanted - _gaze) * Math.Min(1, Clock.Delta * 7);
        _posed = _head.LocalRotation;
        if (Math.Abs(_gaze) > 0.1f)
        {
            _head.Rotation = Quaternion.FromEuler(new Vector3(0, _gaze, 0)) * _head.Rotation;
        }
    }

    private void FaceChild()
    {
        if (Picture.MainCamera is { } camera)
        {
            var way = camera.Transform.Position - Transform.Position;
            way.Y = 0;
            Tweens.Kill(_agent);
            Transform.TweenRotation(Quaternion.Look(way), 0.35f).WithTarget(_agent);
        }
    }

    private void Step()
    {
        _walked += _agent.Velocity.Length * Clock.Delta;
        if (_walked > Stride && Alive(_steps))
        {
            _walked = 0;
            _steps.Pitch = SharedRandom.Range(1.5f, 1.9f);
            _steps.Play();
        }
    }

    // Left alone, it finds something to do.
    private void Wait()
    {
        var isBusy = Alive(Vehicle) || _agent.HasPath || !_agent.ComponentEnabled;
        var before = _idleFor;
        _idleFor = isBusy ? 0 : _idleFor + Clock.Delta;
        if (before < TurnsBackAfter && _idleFor >= TurnsBackAfter)
        {
            FaceChild();
        }
        if (_idleFor < _patience)
        {
            return;
        }
        (_idleFor, _patience) = (0, SharedRandom.Range(6f, 20f));
        if (_animator.GetBool(s_sits) || SharedRandom.Value < 0.35f)
        {
            _animator.SetBool(s_sits, !_animator.GetBool(s_sits));
        }
        else
        {
            _animator.SetTrigger(SharedRandom.Value < 0.6f ? "Jump" : "Cheer");
        }
    }

    private void Sit(YardVehicle vehicle)
    {
        (Vehicle, _wanted, _next) = (vehicle, null, null);
        _agent.ComponentEnabled = false;
        _animator.SetBool(s_sits, true);
        Transform.SetParent(vehicle.Transform);
        Hop(vehicle.Seat, Quaternion.Identity).OnCompleted(vehicle.TakeOff);
    }

    private void GetOut()
    {
        var beside = Vehicle.Land();
        Vehicle = null;
        _animator.SetBool(s_sits, false);
        Transform.SetParent(_home);
        Hop(_home.ToLocal(beside), Transform.LocalRotation).OnCompleted(() =>
        {
            _agent.ComponentEnabled = true;
            if (_next is { } place)
            {
                _next = null;
                GoTo(place);
            }
        });
    }

    private Tween Hop(Vector3 place, Quaternion turn)
    {
        Tweens.Kill(Transform);
        Transform.TweenLocalRotation(turn, HopTime);
        Transform.TweenLocalPositionAxis(0, place.X, HopTime);
        Transform.TweenLocalPositionAxis(2, place.Z, HopTime);
        return Transform.TweenLocalPositionAxis(1, place.Y, HopTime).WithEase(place.Y > Transform.LocalPosition.Y ? Ease.OutBack : Ease.InQuad);
    }
}
