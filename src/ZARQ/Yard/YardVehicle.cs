using Engine;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;

namespace ZARQ.Yard;

/// <summary>A vehicle that its pup can drive. Its wheels turn as fast as it really moves, whoever moves it.</summary>
public sealed class YardVehicle : SceneComponent
{
    private static readonly int s_speed = Animator.Hash("Speed");

    private Animator _animator = null!;
    private Vector3 _before;

    /// <summary>Comes when the vehicle is touched; none for one that always sits in it.</summary>
    [Authored]
    private YardPup _driver;

    /// <summary>Shows what the vehicle can do.</summary>
    [Authored]
    private TimelinePlayer _tool = null!;

    /// <summary>Where the driver sits.</summary>
    [Authored]
    public Vector3 Seat { get; private set; } = new(0, 0.55f, -0.45f);

    /// <summary>Calls the driver, or shows the tool once the driver is there. Returns who will go where the next touch says.</summary>
    public YardPup Touch()
    {
        if (Alive(_driver) && _driver.Vehicle != this)
        {
            _driver.GetInto(this);
        }
        else
        {
            _tool.Play();
        }
        return _driver;
    }

    public void DriveTo(Vector3 place) => GetComponent<PathAgent>()?.SetDestination(place);

    protected override void OnCreated()
    {
        _animator = GetComponent<Animator>()!;
        _before = Transform.Position;
    }

    protected override void OnFrame()
    {
        if (Clock.Delta > 0)
        {
            _animator.SetFloat(s_speed, Vector3.Dot(Transform.Position - _before, Transform.Forward) / Clock.Delta);
        }
        _before = Transform.Position;
    }
}
