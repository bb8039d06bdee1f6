using Engine.Motion;

namespace ZARQ.Characters.Animation;

/// <summary>Plays an <see cref="AnimationEventClip"/>.</summary>
public sealed class AnimationEventBehaviour : TimelineBehaviour
{
    public string AnimationEvent = "";
}
