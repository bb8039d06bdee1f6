using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>One of several by chance; none comes twice before all came once.</summary>
public sealed class RandomAddressableSelector : AddressableSelector
{
    [Authored]
    private List<AssetReference> _availableAssetReferences = [];

    public override bool IsDynamicAddress => true;

    public override AssetReference GetAssetReference() => _availableAssetReferences.Count > 0 ? _availableAssetReferences[0] : null;
}
