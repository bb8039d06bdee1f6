using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion.States;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>Plays single clips by their names, without states. Switched off it stands still, and goes on afterwards.</summary>
public sealed class ClipPlayer : SceneComponent
{
    private readonly Dictionary<string, float> _speeds = [];
    private Pose? _pose;
    private AnimationClip? _clip;
    private float _time;

    [Authored]
    public List<AnimationClip> Clips { get; set; } = [];

    /// <summary>Plays the first clip when it is switched on for the first time.</summary>
    [Authored]
    public bool PlaysAtStart { get; set; }

    /// <summary>A looping clip plays until something else does.</summary>
    public bool IsPlaying => Alive(_clip);

    /// <summary>The name of the current clip, or an empty text.</summary>
    public string Current => Alive(_clip) ? _clip.Name : "";

    [AliveOrNull]
    public AnimationClip? Find(string clip) => IfAlive(Clips.Find(candidate => Alive(candidate) && candidate.Name == clip));

    public float GetSpeed(string clip) => _speeds.GetValueOrDefault(clip, 1);

    public void SetSpeed(string clip, float speed) => _speeds[clip] = speed;

    /// <summary>Plays a clip from its start instead of the current one. Returns false if there is no such clip.</summary>
    public bool Play(string clip)
    {
        if (Find(clip) is not { } found)
        {
            return false;
        }
        Begin(found);
        return true;
    }

    /// <summary>Everything stays where it is.</summary>
    public void Stop() => _clip = null;

    protected internal override void OnCreated()
    {
        if (PlaysAtStart && Clips.Count > 0 && Alive(Clips[0]))
        {
            Begin(Clips[0]);
        }
    }

    protected internal override void OnFrame()
    {
        if (!Alive(_clip) || Frame.GamePause.Holds(SceneObject))
        {
            return;
        }
        _time += Clock.Delta * GetSpeed(_clip.Name);
        Show(_clip);
        if (_time >= _clip.Length && !_clip.IsLooping)
        {
            _clip = null;
        }
    }

    private void Begin(AnimationClip clip)
    {
        (_clip, _time) = (clip, 0);
        Show(clip);
    }

    private void Show(AnimationClip clip)
    {
        _pose ??= new Pose(Transform);
        _pose.Show(clip, _time);
    }
}
