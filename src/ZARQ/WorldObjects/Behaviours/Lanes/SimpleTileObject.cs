/*
 * Holds three lists of pattern references, ordinary, special and bonus, and draws one at random
 * for SimplePatternGenerator. The fallback for a draw is null, and the generator loads nothing
 * when it receives null.
 */
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.PatternGeneration;

/// <summary>The patterns that a lane is filled with.</summary>
public class SimpleTileObject : DataAsset
{
    [Authored]
    private List<AssetReference> _specialPatternReferences = [];

    [Authored]
    private List<AssetReference> _bonusPatternReferences = [];

    [Authored]
    private List<AssetReference> _patternReferences = [];

    /// <summary>Null where there is none.</summary>
    public AssetReference GetPatternReference(bool isSpecial) => (isSpecial ? _specialPatternReferences : _patternReferences).GetRandomValue(null);

    public AssetReference GetBonusPatternReference() => _bonusPatternReferences.GetRandomValue(null);
}
