using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>A while in which an animator shows a state of its own or a clip of the timeline's.</summary>
public sealed class AnimatorClip : TimelineClip, IContentHooks
{
    /// <summary>Goes to this state when it starts, blending in, and leaves the animator to itself from then on.</summary>
    public string State = "";

    /// <summary>Covers the pose of the animator, and follows the timeline forwards and backwards.</summary>
    public AnimationClip? Clip;

    public float Speed = 1;

    /// <summary>The first moment of the clip, in seconds.</summary>
    public float StartAt;

    void IContentHooks.BeforeWrite()
    {
    }

    /// <summary>Unless it says how long it lasts, it plays once.</summary>
    void IContentHooks.AfterRead()
    {
        if (Duration == 0 && Alive(Clip))
        {
            Duration = (Clip.Length - StartAt) / Speed;
        }
    }

    protected internal override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new Part(this);

    private sealed class Part(AnimatorClip clip) : TimelineBehaviour
    {
        private Animator? _animator;

        protected internal override void OnStarted()
        {
            _animator = GetBound<Animator>();
            if (clip.State.Length > 0 && Alive(_animator))
            {
                _animator.CrossFade(clip.State, clip.BlendIn);
            }
        }

        protected internal override void OnFrame()
        {
            if (Alive(clip.Clip) && Alive(_animator))
            {
                _animator.SetOverlay(this, clip.Clip, clip.StartAt + Time * clip.Speed, Weight);
            }
        }

        protected internal override void OnStopped() => IfAlive(_animator)?.RemoveOverlay(this);
    }
}

/// <summary>Leads an animator.</summary>
public sealed class AnimatorTrack : TimelineTrack<AnimatorClip>
{
    internal override IEnumerable<string> FindMistakes(TimelinePlayer player)
        => base.FindMistakes(player).Concat(player.GetBinding(this) is SceneObject bound && Alive(bound) ? FindMissingParts(bound) : []);

    private IEnumerable<string> FindMissingParts(SceneObject bound)
    {
        if (bound.GetComponentsInChildren<Renderer>(true).Count == 0)
        {
            // A thing without a model gets one from the template that uses it.
            return [];
        }
        if (!Alive(TimelinePlayer.As<Animator>(bound)))
        {
            return [$"finds no Animator on {bound.Name}"];
        }
        var bones = bound.GetComponentsInChildren<Transform>(true).Select(static bone => bone.SceneObject.Name).ToHashSet();
        return Clips.Select(static clip => clip.Clip).Where(static clip => Alive(clip)).SelectMany(static clip => clip!.Tracks, static (clip, track) => (Clip: Resources.PathOf(clip!) ?? clip!.Name, track.Bone))
            .Where(moved => !bones.Contains(moved.Bone))
            .Select(moved => $"\"{moved.Clip}\" moves the bone \"{moved.Bone}\", which {bound.Name} doesn't have" + Spelling.Suggest(moved.Bone, bones));
    }
}
