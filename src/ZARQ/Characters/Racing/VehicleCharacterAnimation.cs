using System;
using Engine.Content;

namespace ZARQ.Racing;

/// <summary>What a pup and its vehicle do together, and what is heard.</summary>
[Serializable]
[ContentRow(nameof(CharacterAnimation), nameof(VehicleAnimationTrigger), nameof(AnimationSFX))]
public struct VehicleCharacterAnimation
{
    public string CharacterAnimation;
    public string VehicleAnimationTrigger;
    public string AnimationSFX;
}
