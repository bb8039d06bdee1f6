using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using Roded.Collections;

namespace ZARQ.Assets;

/// <summary>One of several by chance; none comes twice before all came once.</summary>
public sealed class RandomAddressableSelector : AddressableSelector
{
    [Authored]
    private List<AssetReference> _availableAssetReferences = [];

    private ShuffleBag<AssetReference> _randomAssetReferences;

    public override bool IsDynamicAddress => true;

    public override AssetReference GetAssetReference() => (_randomAssetReferences ??= new ShuffleBag<AssetReference>(_availableAssetReferences)).GetNext();

    protected override void OnDestroyed()
    {
        _randomAssetReferences?.Dispose();
        _randomAssetReferences = null;
    }
}
