using System;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Roded.Sprites;

namespace Roded.Downloads;

public static class AssetBundleExtensions
{
    /// <summary>The atlas of that name in a bundle; null when there is none.</summary>
    [AliveOrNull]
    public static RodedSpriteAtlasData LoadAtlasData(this Bundle bundle, string name)
    {
        ArgumentNullException.ThrowIfNull(bundle);
        return bundle.Names.Any(file => file.StartsWith(name + ".", StringComparison.Ordinal)) ? Resources.Load<RodedSpriteAtlasData>(name) : null;
    }
}
