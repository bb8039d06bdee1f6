using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Characters;

namespace ZARQ.Yard;

/// <summary>A pup that goes where it is sent, on foot or in its vehicle, and is glad to be touched.</summary>
public sealed class YardPup : SceneComponent
{
    private const float Reach = 2.6f;
    private const float HopTime = 0.45f;

    private static readonly int s_speed = Animator.Hash("Speed");
    private static readonly int s_sits = Animator.Hash("Sits");

    private Animator _animator = null!;
    private PathAgent _agent = null!;
    private Transform _home;

    // On the way to it.
    private YardVehicle _wanted;

    private YardVoice _voice;

    /// <summary>Who it is: the one its object is named after.</summary>
    public CharacterName Name => Enum.TryParse<CharacterName>(SceneObject.Name, true, out var name) ? name : CharacterName.NONE;

    /// <summary>The one it sits in, or none.</summary>
    public YardVehicle Vehicle { get; private set; }

    public void GoTo(Vector3 place)
    {
        _wanted = null;
        if (Alive(Vehicle))
        {
            Vehicle.DriveTo(place);
        }
        else
        {
            _agent.SetDestination(place);
        }
    }

    /// <summary>Runs to a vehicle and hops in.</summary>
    public void GetInto(YardVehicle vehicle)
    {
        GoTo(vehicle.Transform.Position);
        _wanted = vehicle;
    }

    /// <summary>Touched on foot it answers; touched in its vehicle it gets out.</summary>
    public void Greet()
    {
        if (Alive(Vehicle))
        {
            GetOut();
        }
        _animator.SetTrigger(SharedRandom.Value < 0.5f ? "Bark" : "Cheer");
        IfAlive(_voice)?.Speak();
    }

    protected override void OnCreated()
    {
        _animator = GetComponent<Animator>()!;
        _agent = GetComponent<PathAgent>()!;
        _voice = GetComponent<YardVoice>();
        _home = Transform.Parent;
    }

    protected override void OnFrame()
    {
        _animator.SetFloat(s_speed, _agent.Velocity.Length);
        if (Alive(_wanted) && Vector3.Distance(Transform.Position, _wanted.Transform.Position) < Reach)
        {
            Sit(_wanted);
        }
    }

    private void Sit(YardVehicle vehicle)
    {
        (Vehicle, _wanted) = (vehicle, null);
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
        Hop(_home.ToLocal(beside), Transform.LocalRotation).OnCompleted(() => _agent.ComponentEnabled = true);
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
