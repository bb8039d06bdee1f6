using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Yard;

/// <summary>Something that answers a touch: it hops, rings, turns or rolls off.</summary>
public class YardToy : SceneComponent, ITouchable
{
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
        Touch();
        if (CallsPup)
        {
            IfAlive(Locator.Get<CharacterService>()?.CurrentCharacter)?.TryManualMoveTo(Transform.Position, isNewTouch: true, isTap: true);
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

    protected override void OnDestroyed()
    {
        _touched?.UnregisterTouchComponent();
        base.OnDestroyed();
    }
}
