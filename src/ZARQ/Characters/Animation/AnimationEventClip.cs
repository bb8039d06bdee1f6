using Engine.Motion;

namespace ZARQ.Characters.Animation;

/// <summary>Lets the pup that is played act something out, as a part of a timeline.</summary>
public sealed class AnimationEventClip : TimelineClip
{
    /// <summary>The name of an <see cref="eAnimationEvent"/>.</summary>
    public string m_AnimationEvent = "";

    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new AnimationEventBehaviour { AnimationEvent = m_AnimationEvent };
}
