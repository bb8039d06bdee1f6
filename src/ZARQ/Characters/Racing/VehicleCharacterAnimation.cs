using System;
using Engine.Content;

namespace ZARQ.Racing;

/// <summary>An animation of a pup with its vehicle, and its sound.</summary>
[Serializable]
[ContentRow(nameof(CharacterAnimation), nameof(VehicleAnimationTrigger), nameof(AnimationSFX))]
public struct VehicleCharacterAnimation
{
    public string CharacterAnimation;
    public string VehicleAnimationTrigger;
    public string AnimationSFX;
}
