using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Sprites.Animations;

/// <summary>Clips that a sprite can play, each known by its place and its name.</summary>
public sealed class RodedSpriteAnimationData : SceneComponent
{
    [Authored]
    private List<RodedSpriteAnimationClip> _animationClips = [];

    public List<RodedSpriteAnimationClip> AnimationClips => _animationClips;

    /// <returns>-1 when there is none.</returns>
    public int GetClipIdByName(string name) => _animationClips.FindIndex(clip => clip.ClipName == name);
}
