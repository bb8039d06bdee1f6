using System.Collections.Generic;
using Engine.Objects;

namespace Roded.UI;

/// <summary>What of the screen kit can be changed without a new build.</summary>
public sealed class RodedUIConfiguration : DataAsset
{
    /// <summary>By the id that an effect names.</summary>
    public Dictionary<string, ButtonEffectsSettings> ButtonEffectsSettings { get; } = [];
}
