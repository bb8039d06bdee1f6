using Engine.Objects;
using Roded.Patterns.Singleton;
using ZARQ.Characters;

namespace ZARQ.Debugging;

/// <summary>Lends timelines a pup while there is no game to take one from.</summary>
public sealed class TimelinePreviewScene : SingletonComponent<TimelinePreviewScene>
{
    [Authored, Needed]
    private CharacterAnimationController m_AnimationController;

    public CharacterAnimationController CurrentCharacter => m_AnimationController;
}
