using Engine.Drawing;

namespace Engine.Motion;

/// <summary>A while in which an animator shows a state of its own or a clip of the timeline's.</summary>
public sealed class AnimatorClip : TimelineClip
{
    /// <summary>Goes to this state when it starts, blending in, and leaves the animator to itself from then on.</summary>
    public string State = "";

    /// <summary>Lies over whatever the animator does, and follows the timeline forwards and back.</summary>
    public AnimationClip? Clip;

    public float Speed = 1;

    /// <summary>Where in the clip it starts, in seconds.</summary>
    public float StartAt;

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
public sealed class AnimatorTrack : TimelineTrack<AnimatorClip>;
