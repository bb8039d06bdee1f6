using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.WorldObjects;

namespace ZARQ.Shots;

/// <summary>Measures for how long a thing that was touched has been at rest: so one knows when its joke is over.</summary>
internal sealed class JokeWatch
{
    // In seconds: a state that lasts longer without the pup waits for something.
    private const float LongestStill = 4;

    // In seconds: a thing that moves for longer without the pup, as moles do that look out of their bed in turn, no longer counts as playing.
    private const float LongestJoke = 15;

    private readonly List<TimelinePlayer> _timelines = [];
    private WorldObject _thing;
    private WorldObjectState _state;
    private float _stateLasts;
    private float _lasts;
    private bool _hasPaid;

    /// <summary>In seconds: how long nothing has played.</summary>
    public float Still { get; private set; }

    /// <summary>In seconds: how long nothing has played, nor has any timeline held its last picture.</summary>
    public float Rests { get; private set; }

    /// <summary>In seconds, once the thing has paid: how long neither the pup nor a timeline has been at work. Until then it is 0.</summary>
    public float RestsPaid { get; private set; }

    /// <summary>Whether the thing plays, and the pup has nothing to do there.</summary>
    public bool GoesOnWithoutPup { get; private set; }

    /// <summary>Another thing was touched.</summary>
    /// <param name="group">Whose timelines all belong to it.</param>
    public void Follow(WorldObject thing, Transform group)
    {
        _thing = thing;
        _timelines.Clear();
        group.SceneObject.GetComponentsInChildren(_timelines, includeInactive: true);
    }

    /// <summary>The thing was touched, perhaps again.</summary>
    public void Begin() => (Still, Rests, RestsPaid, _lasts, _hasPaid) = (0, 0, 0, 0, false);

    public void OnPaid() => _hasPaid = true;

    public void End()
    {
        _thing = null;
        _timelines.Clear();
    }

    public void Update(Character pup, bool isPupComing, float deltaTime)
    {
        var isPupAtWork = isPupComing || pup.IsCharacterBusy || Alive(pup.GetCharacterController<CharacterInteractionController>()?.Work);
        _lasts = isPupAtWork ? 0 : _lasts + deltaTime;
        GoesOnWithoutPup = !isPupAtWork && _lasts < LongestJoke && (GoesOnByItself(deltaTime) || _timelines.Exists(IsMoving));
        var isAtWork = isPupAtWork || GoesOnWithoutPup;
        var hasMore = _timelines.Exists(IsUnderWay);
        Still = isAtWork ? 0 : Still + deltaTime;
        Rests = isAtWork || hasMore ? 0 : Rests + deltaTime;
        RestsPaid = !_hasPaid || isPupAtWork || hasMore ? 0 : RestsPaid + deltaTime;
    }

    private static bool IsUnderWay(TimelinePlayer timeline) => Alive(timeline) && timeline is { IsPlaying: true, Wrap: TimelineWrap.None };

    // A timeline that has come to its last picture may hold that until the next touch: it is still shown, but no longer counts as playing.
    private static bool IsMoving(TimelinePlayer timeline) => IsUnderWay(timeline) && timeline.Time < (IfAlive(timeline.Asset)?.End ?? 0);

    // Whether the thing's state is part of a joke, and doesn't wait for a touch, a pup or the next time.
    private bool GoesOnByItself(float deltaTime)
    {
        var state = IfAlive(_thing.Context)?.CurrentWorldObjectState;
        _stateLasts = state == _state ? _stateLasts + deltaTime : 0;
        _state = state;
        return Alive(state) && _stateLasts < LongestStill && !state.AllBehaviours.Any(static behaviour => behaviour is WorldObjectTouchableBehavior)
            && !state.AllBehaviours.All(static behaviour => behaviour.OnlyPassesTime);
    }
}
