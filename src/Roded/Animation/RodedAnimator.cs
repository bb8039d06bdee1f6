/*
 * Plays an animator's clips by name and keeps track of what runs, what waits and what is idle.
 * Play and PlayNextAnimation lead to PlayAnimation, which sets a trigger or crossfades. The end is
 * learned from events that Mark puts on the clips: they come back through OnClipCalled to
 * OnClipEnded, which repeats the clip, takes the next from the queue or turns to an idle one. The
 * fields _lastAnimationName, _isPlaying and _plays tie these steps together. Initialize has to run
 * before the animator is used, so entry points call it themselves, and later calls return at once.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Patterns.Observer;

namespace Roded.Animation;

/// <summary>What an animation does at the end of its clip. Content stores these numbers.</summary>
public enum AnimationWrapMode
{
    /// <summary>
    /// Ends like Once: OnClipEnded tests only for Loop, PingPong and ClampForever.
    /// </summary>
    Default = 0,
    Once = 1,
    Loop = 2,
    PingPong = 4,
    /// <summary>
    /// The end of the clip starts nothing by itself, neither a queued clip nor an idle one.
    /// </summary>
    ClampForever = 8,
}

/// <summary>The settings of a play, with the types of their values.</summary>
public enum AnimationParameters
{
    /// <summary>A bool: flow into the clip instead of breaking into it.</summary>
    Crossfade = 0,

    /// <summary>A float, in seconds.</summary>
    CrossfadeDuration = 1,

    /// <summary>A bool: wait for the end of the clip that plays.</summary>
    Queue = 2,

    /// <summary>A float; later plays begin with it too.</summary>
    Speed = 3,

    /// <summary>An <see cref="AnimationWrapMode"/>.</summary>
    WrapMode = 4,

    /// <summary>A bool: false keeps what is queued.</summary>
    ClearQueue = 5,

    /// <summary>An <see cref="Action{T}"/> of string, called with the clip's name when it ends or is replaced.</summary>
    ClipEndedCallback = 6,

    /// <summary>A string: the name that is told as ended when this play starts.</summary>
    LastAnimationName = 7,
}

/// <summary>
/// Plays clips by their names on the animator of this object or one below it: in a queue, in a loop, or to and fro, with an idle clip in
/// between. The animator needs a state and a trigger for each clip, as a <see cref="ClipController"/> has them. Clips that it doesn't
/// know can be added while the game runs; observers hear of those by the names of their places.
/// </summary>
public sealed class RodedAnimator : Subject
{
    /// <summary>The notifications for observers, each with this object and the name of the clip.</summary>
    public const string OnPlayAnimation = "ON_PLAY_ANIMATION";
    public const string OnAnimationEnded = "ON_ANIMATION_ENDED";
    public const string OnAnimationDestroyed = "ON_ANIMATION_DESTROYED";

    /// <summary>The places for clips that are added.</summary>
    public const string RuntimeClipNameFormat = "Custom{0:D3}";

    /// <summary>
    /// The animator's float parameter for the speed. If the controller lacks it, a speed is
    /// remembered here but doesn't reach the animator.
    /// </summary>
    public const string SpeedParameterId = "__Speed__";
    public const string OnAnimationStartCallbackName = "OnAnimationClipStart";
    public const string OnAnimationEndCallbackName = "OnAnimationClipEnd";

    private static readonly int s_speedHash = Animator.Hash(SpeedParameterId);

    /// <summary>
    /// Clips that were added, by their own names. Entries come and go together with those of
    /// _runtimeOverrideTriggers.
    /// </summary>
    private readonly Dictionary<string, AnimationClip> _runtimeOverrideAnimationClips = [];
    /// <summary>
    /// From the own name of an added clip to the place it took, such as "Custom000", which names
    /// both the state and the trigger.
    /// </summary>
    private readonly Dictionary<string, string> _runtimeOverrideTriggers = [];
    private readonly Queue<(string ClipName, Dictionary<AnimationParameters, object> Parameters)> _animationQueue = new();
    /// <summary>
    /// Keyed like _lastAnimationName, so the callback of an added clip is found under its place.
    /// </summary>
    private readonly Dictionary<string, Action<string>> _onClipEnded = [];

    [Authored]
    private List<AnimationClip> _defaultAnimations = [];

    [Authored]
    private bool _playDefaultAtRandom;

    [Authored]
    private AnimationWrapMode _wrapMode;

    [Authored]
    private bool _playAutomatically = true;

    [Authored]
    private AnimationClip _enabledAnimation;

    [Authored]
    private float _crossFadeDuration = 0.1f;

    [Authored]
    private float _speed = 1;

    private Animator _animator;
    private AnimatorOverrideController _animatorOverrideController;
    /// <summary>
    /// Kept for a loop, which plays again with the same settings, and for OnClipStarted, which
    /// reads the speed from them.
    /// </summary>
    private Dictionary<AnimationParameters, object> _lastAnimationParameters;
    /// <summary>
    /// What BeginAnew goes back to. The wrap mode is taken once, in Initialize, while _initialSpeed
    /// moves with each SetSpeed.
    /// </summary>
    private AnimationWrapMode _initialWrapMode;
    private float _initialSpeed = 1;
    /// <summary>
    /// The state that was started last: for an added clip its place, not its own name. OnClipCalled
    /// ignores events of other states, so a wrong name here would leave the end of the clip
    /// unnoticed.
    /// </summary>
    private string _lastAnimationName = "";
    private bool _isPlaying;

    // How many have begun.
    private int _plays;
    private Transform _rootTransform;
    private int _defaultAnimationIndex;
    private List<string> _defaultAnimationNames = [];
    private bool _isInitialized;

    /// <summary>The idle clips.</summary>
    public List<AnimationClip> DefaultAnimations
    {
        get => _defaultAnimations;
        set
        {
            _defaultAnimations = value;
            RefreshDefaultNames();
        }
    }

    /// <summary>Played when it is switched on, instead of an idle clip.</summary>
    public AnimationClip EnabledAnimation
    {
        get => _enabledAnimation;
        set => _enabledAnimation = value;
    }

    /// <summary>Plays an idle clip whenever there is nothing else.</summary>
    public bool PlayAutomatically
    {
        get => _playAutomatically;
        set => _playAutomatically = value;
    }

    /// <summary>Setting it counts for the current play only.</summary>
    public AnimationWrapMode CurrentWrapMode
    {
        get => _wrapMode;
        set => _wrapMode = value;
    }

    public float Speed
    {
        // Asks the animator first and stores its answer in _speed. Code that negates _speed right
        // after reading Speed relies on that.
        get
        {
            Initialize();
            if (HasSpeedParameter)
            {
                _speed = _animator.GetFloat(s_speedHash);
            }
            return _speed;
        }
        set => SetSpeed(value);
    }

    public IReadOnlyList<AnimationClip> AllAnimations => Controller is { } controller ? controller.Clips : [];

    /// <summary>
    /// Also true while no root has been found.
    /// </summary>
    public bool IsRootActive => !Alive(_rootTransform) || _rootTransform.SceneObject.ActiveSelf;

    /// <summary>Empty when there is none.</summary>
    public string CurrentAnimation => _lastAnimationName;

    public bool IsRuntimeControllerNull => Controller is null;

    [AliveOrNull]
    private AnimatorController Controller
    {
        get
        {
            Initialize();
            return Alive(_animator) ? IfAlive(_animator.Controller) : null;
        }
    }

    private bool IsReady => Alive(_animator) && _animator.IsReady;

    private bool HasSpeedParameter
    {
        get
        {
            if (IsReady)
            {
                foreach (var parameter in _animator.Parameters)
                {
                    if (parameter.Hash == s_speedHash)
                    {
                        return true;
                    }
                }
            }
            return false;
        }
    }

    public void Play(string clipName, Dictionary<AnimationParameters, object> parameters = null)
    {
        if (string.IsNullOrEmpty(clipName))
        {
            return;
        }
        Initialize();
        if (Get(parameters, AnimationParameters.Queue, false))
        {
            // The dictionary itself is queued, not a copy, so what the caller changes in it before
            // its turn still counts.
            _animationQueue.Enqueue((clipName, parameters));
            // With nothing playing, no end of a clip would come to fetch the entry, so it is
            // fetched here.
            if (!_isPlaying || (_playAutomatically && !_defaultAnimationNames.Exists(IsPlaying)))
            {
                PlayNextAnimation();
            }
            return;
        }
        var previous = _lastAnimationName;
        // Emptied so that PlayAnimation sees a change even when the same clip starts over: with
        // "Walk" playing, Play("Walk") tells observers that Walk has ended and that Walk plays.
        // The old name travels in LastAnimationName instead.
        _lastAnimationName = "";
        if (Get(parameters, AnimationParameters.ClearQueue, true))
        {
            _animationQueue.Clear();
        }
        // Only a play that still runs is told here; one that came to its end was told by
        // OnClipEnded.
        if (_isPlaying && _onClipEnded.TryGetValue(previous, out var onEnded))
        {
            onEnded(previous);
        }
        parameters ??= [];
        // This writes into the dictionary that the caller passed, and PlayAnimation keeps that
        // same dictionary for repeats.
        parameters[AnimationParameters.LastAnimationName] = previous;
        PlayAnimation(clipName, parameters);
    }

    /// <summary>Plays at once, whatever is queued.</summary>
    public void PlayAnimationClip(AnimationClip clip, Dictionary<AnimationParameters, object> parameters = null, bool autoAddMissingClips = false)
    {
        if (!Alive(clip))
        {
            return;
        }
        if (autoAddMissingClips && !HasAnimationClip(clip))
        {
            AddAnimationClip(clip);
        }
        // Asked again because AddAnimationClip gives up when the places are full. PlayAnimation is
        // called directly, so Queue and ClearQueue are not read, and the callback of the clip that
        // is replaced isn't called.
        if (HasAnimationClip(clip))
        {
            PlayAnimation(clip.Name, parameters);
        }
    }

    /// <summary>
    /// Changes only what is remembered here: the animator isn't touched and keeps its state. With
    /// ClearQueue false, both the queue and the callbacks stay.
    /// </summary>
    public void Stop(Dictionary<AnimationParameters, object> parameters = null)
    {
        if (!_isInitialized)
        {
            return;
        }
        _isPlaying = false;
        if (Get(parameters, AnimationParameters.ClearQueue, true))
        {
            _animationQueue.Clear();
            _onClipEnded.Clear();
        }
    }

    public void PlayDefaultAnimation()
    {
        Initialize();
        if (_defaultAnimationNames.Count == 0)
        {
            return;
        }
        // Must come before the dictionary is filled. It brings back the initial wrap mode;
        // otherwise the idle clip would take over that of the play before, and might loop because
        // the last clip did.
        BeginAnew();
        // Queued rather than played outright, because a plain Play would clear the entries that
        // are waiting.
        var parameters = new Dictionary<AnimationParameters, object>
        {
            [AnimationParameters.Queue] = true,
            [AnimationParameters.Speed] = Speed,
            [AnimationParameters.WrapMode] = CurrentWrapMode,
        };
        if (_playDefaultAtRandom)
        {
            Play(_defaultAnimationNames[SharedRandom.Range(0, _defaultAnimationNames.Count)], parameters);
            return;
        }
        // The first remainder is for a list that has become shorter, the second starts over at its
        // end: with 3 names, index 2 plays the third and 0 comes next.
        var index = _defaultAnimationIndex % _defaultAnimationNames.Count;
        _defaultAnimationIndex = (index + 1) % _defaultAnimationNames.Count;
        Play(_defaultAnimationNames[index], parameters);
    }

    public void PlayEnabledAnimation()
    {
        if (Alive(_enabledAnimation))
        {
            Initialize();
            BeginAnew();
            Play(_enabledAnimation.Name);
        }
    }

    /// <summary>Gives a clip one of the animator's free places.</summary>
    public void AddAnimationClip(AnimationClip clip)
    {
        if (!Alive(clip))
        {
            return;
        }
        Initialize();
        // Places are recognized by "Custom" in their names, so the controller decides how many
        // clips can be added.
        var places = AllAnimations.Count(static known => known.Name.Contains("Custom", StringComparison.Ordinal));
        if (_runtimeOverrideAnimationClips.Count >= places)
        {
            EngineLog.Warning(
                $"All runtime AnimationClip slots are full (>= {places}). Please remove some unused runtime AnimationClips (or reimport with a larger \"Custom Animation Count\" value).",
                this);
            return;
        }
        // Add throws for a name that was added before, so callers check with HasAnimationClip
        // first, as PlayAnimationClip does.
        _runtimeOverrideAnimationClips.Add(clip.Name, clip);
        // One is free, since fewer clips than places have been added. With three places, of which
        // Custom000 and Custom002 are taken, the clip gets Custom001.
        var place = Enumerable.Range(0, places).Select(PlaceName).First(name => !_runtimeOverrideTriggers.ContainsValue(name));
        _runtimeOverrideTriggers.Add(clip.Name, place);
        Mark(clip);
        _animatorOverrideController.SetOverride(place, clip);
        _animator.Rebind();
    }

    public void RemoveAnimationClip(string clipName)
    {
        if (string.IsNullOrEmpty(clipName))
        {
            return;
        }
        Initialize();
        // Works only for clips that were added: the lookup throws KeyNotFoundException for other
        // names. Afterwards the place has no replacement and can be given out again by
        // AddAnimationClip.
        var place = _runtimeOverrideTriggers[clipName];
        _runtimeOverrideTriggers.Remove(clipName);
        _runtimeOverrideAnimationClips.Remove(clipName);
        _animatorOverrideController.SetOverride(place, null);
        IfAlive(_animator)?.Rebind();
    }

    [AliveOrNull]
    public AnimationClip GetAnimationClip(string clipName, bool inChildren = false)
    {
        Initialize();
        // Added clips come first, so one of them hides a clip of the controller with the same
        // name.
        if (clipName is not null && _runtimeOverrideAnimationClips.TryGetValue(clipName, out var added))
        {
            return IfAlive(added);
        }
        foreach (var clip in GetAnimationClips() ?? [])
        {
            if (clip.Name == clipName)
            {
                return clip;
            }
        }
        if (inChildren && Alive(_animator))
        {
            foreach (var other in _animator.SceneObject.GetComponentsInChildren<RodedAnimator>(includeInactive: true))
            {
                // The others are asked without inChildren, because the list already reaches below
                // them and asking deeper would search the same objects again.
                if (other != this && other.GetAnimationClip(clipName) is { } found)
                {
                    return found;
                }
            }
        }
        return null;
    }

    public bool HasAnimation(string clipName) => GetAnimationClip(clipName) is not null;

    public bool HasAnimationClip(AnimationClip clip) => Alive(clip) && HasAnimation(clip.Name);

    /// <summary>Null when there are none.</summary>
    public IReadOnlyList<AnimationClip> GetAnimationClips()
    {
        if (Controller is not { } controller)
        {
            EngineLog.Error($"The animator controller of {SceneObject.Name} is missing.", this);
            return null;
        }
        return controller.Clips.Count > 0 ? controller.Clips : null;
    }

    /// <summary>In seconds; 0 when there is no clip of that name.</summary>
    public float GetAnimationClipLength(string clipName)
    {
        foreach (var clip in AllAnimations)
        {
            if (clip.Name == clipName)
            {
                return clip.Length;
            }
        }
        return 0;
    }

    public bool IsPlaying() => _isPlaying;

    /// <summary>
    /// Compares with the current state of each layer, so an added clip is found by its place, such
    /// as Custom000. The answer doesn't depend on _isPlaying.
    /// </summary>
    public bool IsPlaying(string clipName)
    {
        Initialize();
        for (var layer = 0; Alive(_animator) && layer < _animator.LayerCount; layer++)
        {
            if (_animator.GetCurrentState(layer).Name == clipName)
            {
                return true;
            }
        }
        return false;
    }

    public void SetIdleAnimations(List<AnimationClip> clips, Dictionary<AnimationParameters, object> parameters = null) => DefaultAnimations = clips;

    /// <summary>
    /// Changes the names only. DefaultAnimations keeps its clips, and setting that property makes
    /// the names anew from them.
    /// </summary>
    public void SetIdleAnimations(List<string> clipNames, Dictionary<AnimationParameters, object> parameters = null) => _defaultAnimationNames = clipNames;

    /// <summary>Places for clips that are added take no effect in it.</summary>
    public void SetAnimationController(AnimatorController controller)
    {
        Initialize();
        if (Alive(_animator))
        {
            _animator.Controller = controller;
        }
    }

    public void PauseAnimation() => SetAnimatorEnabled(false);

    public void ResumeAnimation() => SetAnimatorEnabled(true);

    public void ToggleRoot(bool isActive)
    {
        FindRoot();
        if (Alive(_rootTransform))
        {
            _rootTransform.SceneObject.SetActive(isActive);
        }
    }

    protected override void OnEnabled()
    {
        Initialize();
        // The enabled clip takes precedence over an idle one. With PlayAutomatically set, an idle
        // clip can still follow it through OnClipEnded.
        if (Alive(_enabledAnimation))
        {
            PlayEnabledAnimation();
        }
        else if (_playAutomatically)
        {
            PlayDefaultAnimation();
        }
    }

    protected override void OnDisabled()
    {
        if (_lastAnimationName.Length > 0)
        {
            Notify(OnAnimationEnded, _lastAnimationName);
        }
        Stop();
    }

    protected override void OnDestroyed()
    {
        if (Alive(_animator))
        {
            // The animator may sit on another object and outlive this one, and would go on calling
            // it.
            _animator.Called -= OnClipCalled;
        }
        // Initialize created it for this object alone, so it goes with it.
        Destroy(_animatorOverrideController);
        if (_lastAnimationName.Length > 0)
        {
            Notify(OnAnimationDestroyed, _lastAnimationName);
        }
        base.OnDestroyed();
    }

    internal static string PlaceName(int index) => string.Format(CultureInfo.InvariantCulture, RuntimeClipNameFormat, index);

    /// <summary>
    /// The cast unboxes, so a value must have exactly the type that AnimationParameters names: 2
    /// for Speed is an int and throws InvalidCastException, 2f works.
    /// </summary>
    private static T Get<T>(Dictionary<AnimationParameters, object> parameters, AnimationParameters key, T otherwise)
        => parameters is not null && parameters.TryGetValue(key, out var value) ? (T)value : otherwise;

    /// <summary>
    /// Without these events nobody would learn that a clip has ended, and nothing would follow it.
    /// The clip itself is changed, for all who use it, and the search by method keeps a second call
    /// from adding more. A clip of 1.5 seconds gets its start event at 0 and its end event at 1.5.
    /// </summary>
    private static void Mark(AnimationClip clip)
    {
        foreach (var (time, name) in ((float, string)[])[(0, OnAnimationStartCallbackName), (clip.Length, OnAnimationEndCallbackName)])
        {
            if (!clip.Events.Exists(marked => marked.Method == name))
            {
                clip.Events.Add(new ClipEvent(time, name, IsOptional: true));
            }
        }
    }

    private void Initialize()
    {
        if (_isInitialized)
        {
            return;
        }
        // Set first, since SetSpeed below calls Initialize again and would otherwise recurse
        // without end.
        _isInitialized = true;
        _animatorOverrideController = DataAsset.Create<AnimatorOverrideController>();
        _animator = SceneObject.GetComponentInChildren<Animator>(includeInactive: true);
        if (!Alive(_animator))
        {
            EngineLog.Error($"There is no Animator on {SceneObject.Name} or beneath it.", this);
        }
        else
        {
            _animator.Called += OnClipCalled;
            TakeOver(_animator.Controller);
        }
        RefreshDefaultNames();
        (_initialWrapMode, _initialSpeed) = (_wrapMode, _speed);
        SetSpeed(_speed);
        FindRoot();
        if (!Alive(_rootTransform))
        {
            EngineLog.Warning("Could not find root. RodedAnimators expecting root transform named Root.", this);
        }
    }

    private void TakeOver(AnimatorController controller)
    {
        if (!Alive(controller))
        {
            EngineLog.Warning($"There are no AnimationControllers on {SceneObject.Name}", this);
            return;
        }
        foreach (var clip in controller.Clips)
        {
            Mark(clip);
        }
        // An override controller stays in place. Its replacements play instead of its own clips,
        // so they need the events as well.
        if (controller is AnimatorOverrideController overridden)
        {
            foreach (var replacement in overridden.Replacements.Values.Where(Life.Alive))
            {
                Mark(replacement);
            }
            return;
        }
        (_animatorOverrideController.AssetName, _animatorOverrideController.Base) = (controller.AssetName, controller);
        // Installed only after its base is set, so the animator gets it complete with states and
        // triggers.
        _animator.Controller = _animatorOverrideController;
    }

    /// <summary>
    /// A clip that is gone leaves an empty name, which keeps count and order; Play does nothing for
    /// it.
    /// </summary>
    private void RefreshDefaultNames() => _defaultAnimationNames = [.. (_defaultAnimations ?? []).Select(static clip => Alive(clip) ? clip.Name : "")];

    private void FindRoot()
    {
        if (!Alive(_rootTransform))
        {
            _rootTransform = SceneObject.GetComponentsInChildren<Transform>(includeInactive: true)
                .Find(static part => part.SceneObject.Name.Equals("Root", StringComparison.OrdinalIgnoreCase));
        }
    }

    private void SetAnimatorEnabled(bool isEnabled)
    {
        Initialize();
        if (Alive(_animator))
        {
            _animator.ComponentEnabled = isEnabled;
        }
    }

    // The speed holds for all plays that follow, even if it was set for only one.
    private void SetSpeed(float speed)
    {
        Initialize();
        _speed = _initialSpeed = speed;
        if (HasSpeedParameter)
        {
            _animator.SetFloat(s_speedHash, speed);
        }
    }

    /// <summary>
    /// Undoes what earlier plays left behind: their wrap mode, and triggers that were set but not
    /// used yet, which could otherwise start an older clip later. An added clip is reset by the
    /// trigger of its place.
    /// </summary>
    private void BeginAnew()
    {
        SetSpeed(_initialSpeed);
        _wrapMode = _initialWrapMode;
        foreach (var clip in AllAnimations)
        {
            _animator.ResetTrigger(Animator.Hash(_runtimeOverrideTriggers.GetValueOrDefault(clip.Name, clip.Name)));
        }
    }

    private void PlayAnimation(string name, Dictionary<AnimationParameters, object> parameters)
    {
        // False until the name has passed the check, so a clip that can't be played leaves nothing
        // marked as running.
        _isPlaying = false;
        if (string.IsNullOrEmpty(name) || !IsReady
            || (!_runtimeOverrideAnimationClips.ContainsKey(name) && !AllAnimations.Any(clip => clip.Name == name)))
        {
            return;
        }
        _isPlaying = true;
        _plays++;
        BeginAnew();
        // From here on the place stands for an added clip: if "Wave" took Custom000, then state,
        // trigger, callback key and the name that observers hear are all Custom000. The check
        // above looks for the own name, so it has to come first.
        name = _runtimeOverrideTriggers.GetValueOrDefault(name, name);
        var isFading = false;
        // Read after BeginAnew, which would overwrite them. A speed stays for later plays; a wrap
        // mode lasts until the next BeginAnew.
        if (parameters is not null)
        {
            if (parameters.ContainsKey(AnimationParameters.Speed))
            {
                SetSpeed(Get(parameters, AnimationParameters.Speed, 1f));
            }
            if (Get<Action<string>>(parameters, AnimationParameters.ClipEndedCallback, null) is { } onEnded)
            {
                _onClipEnded[name] = onEnded;
            }
            _wrapMode = Get(parameters, AnimationParameters.WrapMode, _wrapMode);
            if (Get(parameters, AnimationParameters.Crossfade, false))
            {
                isFading = true;
                _animator.CrossFade(name, Get(parameters, AnimationParameters.CrossfadeDuration, _crossFadeDuration));
            }
        }
        // A repeat in a loop keeps the name and tells nobody. Otherwise the clip before has ended:
        // Play hands its name over in LastAnimationName, while for a queued clip it is still in
        // _lastAnimationName.
        if (name != _lastAnimationName)
        {
            var ended = Get(parameters, AnimationParameters.LastAnimationName, "");
            ended = string.IsNullOrEmpty(ended) ? _lastAnimationName : ended;
            if (ended.Length > 0)
            {
                Notify(OnAnimationEnded, ended);
            }
            Notify(OnPlayAnimation, name);
        }
        // CrossFade already leads to the state; a trigger on top would ask for it a second time.
        if (!isFading)
        {
            _animator.SetTrigger(name);
        }
        (_lastAnimationName, _lastAnimationParameters) = (name, parameters);
    }

    private void PlayNextAnimation()
    {
        if (_animationQueue.TryDequeue(out var next))
        {
            PlayAnimation(next.ClipName, next.Parameters);
        }
        else if (_playAutomatically)
        {
            // Comes back here through Play, which puts the idle clip into the queue and finds
            // nothing playing.
            PlayDefaultAnimation();
        }
        else
        {
            _isPlaying = false;
        }
    }

    private void OnClipCalled(ClipEvent marked, AnimatorStateInfo state)
    {
        // A clip that is just fading away has been told of already.
        if (!IsActiveAndEnabled || state.Name != _lastAnimationName)
        {
            return;
        }
        if (marked.Method == OnAnimationStartCallbackName)
        {
            OnClipStarted();
        }
        else if (marked.Method == OnAnimationEndCallbackName)
        {
            OnClipEnded();
        }
    }

    private void OnClipStarted()
    {
        // A clip that runs backwards arrives here at its start: a speed of -1 becomes 1 and the
        // state begins again at 0. The sign has to turn before Play, or the clip would run
        // backwards from 0.
        if (_wrapMode == AnimationWrapMode.PingPong && Speed < 0)
        {
            SetSpeed(-_speed);
            _animator.Play(_lastAnimationName, normalizedTime: 0);
        }
        SetSpeed(Get(_lastAnimationParameters, AnimationParameters.Speed, _initialSpeed));
    }

    /// <summary>
    /// What follows depends on the wrap mode and the queue. With an empty queue, Loop plays the
    /// clip again and PingPong turns it round, so that a speed of 1 becomes -1; neither counts as
    /// an end. With something queued, both give way to it. The other modes end the play, and except
    /// for ClampForever they go on to the next clip or an idle one.
    /// </summary>
    private void OnClipEnded()
    {
        var ended = _lastAnimationName;
        var isEmpty = _animationQueue.Count == 0;
        var repeats = _wrapMode is AnimationWrapMode.Loop or AnimationWrapMode.PingPong;
        if (!repeats)
        {
            _isPlaying = false;
        }
        else if (isEmpty && _wrapMode == AnimationWrapMode.Loop)
        {
            PlayAnimation(ended, _lastAnimationParameters);
        }
        else if (isEmpty && Speed > 0)
        {
            SetSpeed(-_speed);
        }
        if (ended.Length > 0 && (!repeats || !isEmpty))
        {
            var plays = _plays;
            // Removed before it is called, so that a callback which plays the same clip with a new
            // callback doesn't lose that one.
            if (_onClipEnded.Remove(ended, out var onEnded))
            {
                onEnded(ended);
            }
            // Somebody who was told of the end may have played another clip.
            if (plays == _plays && _wrapMode != AnimationWrapMode.ClampForever)
            {
                PlayNextAnimation();
            }
        }
        // If another clip has followed, PlayAnimation has dealt with the notifications. Otherwise
        // the name is emptied first, so observers who look at CurrentAnimation find it empty.
        if (!_isPlaying && ended.Length > 0)
        {
            _lastAnimationName = "";
            Notify(OnAnimationEnded, ended);
        }
    }

    private void Notify(string key, string clipName) => NotifyObservers(new Notification(key, [SceneObject, clipName]));
}
