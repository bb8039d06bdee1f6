using System;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Sound;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Yard;

/// <summary>Something that answers a touch: it hops, rings, turns or rolls off.</summary>
public class YardToy : SceneComponent, ITouchable
{
    private static readonly RayHit[] s_hits = new RayHit[16];

    private TouchableComponent _touched;

    [Authored]
    private SoundSource _sound;

    [Authored]
    private YardVoice _voice;

    /// <summary>Played from its start at each touch.</summary>
    [Authored]
    private TimelinePlayer _timeline;

    /// <summary>Alone or with others, it squashes as if it were soft.</summary>
    [Authored]
    private Transform _squashed;

    [Authored]
    private float _softness = 1;

    /// <summary>The chosen pup comes and looks when it is touched.</summary>
    [Authored]
    public bool CallsPup { get; private set; }

    /// <summary>In the town; the yard has its own taps.</summary>
    public bool OnTouchBegan(TouchEvent touch)
    {
        var pup = Locator.Get<CharacterService>()?.CurrentCharacter;
        if (Alive(pup) && Hides(pup))
        {
            // The finger means the ground behind it: nobody could call the pup back from there otherwise.
            return false;
        }
        Touch();
        if (CallsPup)
        {
            IfAlive(pup)?.TryManualMoveTo(FindSideTowards(pup.Transform.Position), isNewTouch: true, isTap: true);
        }
        return true;
    }

    public void OnTouchMoved(TouchEvent touch)
    {
    }

    public void OnTouchEnded(TouchEvent touch)
    {
    }

    public virtual void Touch()
    {
        if (Alive(_sound))
        {
            _sound.Play();
        }
        IfAlive(_voice)?.Speak();
        if (Alive(_timeline))
        {
            _timeline.Play();
        }
        if (Alive(_squashed))
        {
            Tweens.Kill(_squashed, complete: true);
            var street = GetComponentInParent<StillLife>();
            IfAlive(street)?.Release(_squashed);
            _squashed.PunchScale(new Vector3(0.12f, -0.16f, 0.12f) * _softness, 0.6f, 6).OnCompleted(() => IfAlive(street)?.Rejoin(_squashed));
        }
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (Scenes.FindComponents<YardTaps>().Count == 0)
        {
            _touched = new TouchableComponent(this);
            _touched.RegisterTouchComponent(TouchPriority.Medium);
        }
    }

    private bool Hides(Character pup)
    {
        if (!Alive(pup.LookAtAnchor) || Locator.Get<SandboxCameraService>()?.MainCamera is not { } camera)
        {
            return false;
        }
        var way = camera.Transform.Position - pup.LookAtAnchor.Position;
        var count = Queries.Ray(new Ray(pup.LookAtAnchor.Position, way.Normalized), s_hits, way.Length, LayerConstants.LayerMasks.OBSTACLES);
        return Array.Exists(s_hits[..count], hit => hit.Collider.Transform.IsChildOf(Transform));
    }

    // In front of a house, not behind it.
    private Vector3 FindSideTowards(Vector3 pup)
        => GetComponent<Collider>() is { } collider ? collider.Bounds.ClosestPoint(pup) with { Y = Transform.Position.Y } : Transform.Position;

    protected override void OnDestroyed()
    {
        _touched?.UnregisterTouchComponent();
        base.OnDestroyed();
    }
}
