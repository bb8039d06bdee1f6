using Engine;
using Engine.Frame;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;
using Engine.Sound;

namespace ZARQ.Toys;

/// <summary>A thing that rolls and falls, and hops back to its place before it gets lost.</summary>
public sealed class StrayToy : SceneComponent
{
    // Further from where pups can go it is lost: in the sea, behind the houses.
    private const float Reach = 1.5f;
    private const float LostAfter = 1.5f;

    // In seconds. Most lie about, and the frame in which an area comes has enough to do.
    private const float LooksEvery = 0.25f;

    private readonly Collider[] _inTheWay = new Collider[8];
    private RigidBody _body;
    private Vector3 _place;
    private Quaternion _turn;
    private float _awayFor;
    private float _sinceLook;

    [Authored, Needed]
    private SoundSource _sound;

    [Authored]
    private SoundClip _hop;

    /// <summary>The thing also goes back after lying still for this number of seconds; 0 for never.</summary>
    [Authored]
    private float _standsUpAfter;

    protected override void OnCreated()
    {
        _body = GetComponent<RigidBody>();
        (_place, _turn) = (Transform.Position, Transform.Rotation);
    }

    protected override void OnFrame()
    {
        if (!_body.ComponentEnabled || GamePause.Holds(SceneObject))
        {
            return;
        }
        _sinceLook += Clock.Delta;
        if (_sinceLook < LooksEvery)
        {
            return;
        }
        var isLost = !PathWorld.Nearest(Transform.Position, Reach, out _);
        _awayFor = isLost || (_standsUpAfter > 0 && LiesAbout()) ? _awayFor + _sinceLook : 0;
        _sinceLook = 0;
        if (_awayFor > (isLost ? LostAfter : _standsUpAfter) && IsPlaceFree())
        {
            HopBack();
        }
    }

    private bool LiesAbout()
        => _body.Velocity.Length < 0.1f && (Vector3.Distance(Transform.Position, _place) > 0.3f || Transform.Up.Y < 0.9f);

    // Things that can roll away themselves don't count, as they make room.
    private bool IsPlaceFree()
    {
        var count = Queries.OverlapSphere(_place, 0.25f, _inTheWay, ~Layers.Mask("Terrain"));
        for (var i = 0; i < count; i++)
        {
            if (!_inTheWay[i].IsTrigger && _inTheWay[i].Body is not { IsKinematic: false })
            {
                return false;
            }
        }
        return true;
    }

    private void HopBack()
    {
        _awayFor = 0;
        _body.Velocity = _body.AngularVelocity = Vector3.Zero;
        _body.ComponentEnabled = false;
        _sound.PlayOnce(_hop);
        var from = Transform.Position;
        Transform.TweenRotation(_turn, 0.7f);
        Transform.TweenPath([from, (from + _place) / 2 + Vector3.Up * (1 + Vector3.Distance(from, _place) * 0.25f), _place], 0.7f)
            .OnCompleted(() => _body.ComponentEnabled = true);
    }
}
