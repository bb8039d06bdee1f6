using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;

namespace Roded.Sprites;

/// <summary>An atlas as it was painted for screens of one sharpness.</summary>
[Serializable]
public sealed class AtlasDataResolution
{
    [Authored]
    private float _scale = 1;

    [Authored]
    private DictionaryStringSpriteData _spriteDataList = new();

    [Authored]
    private List<AssetReference> _materialAssetReferences = [];

    public AtlasDataResolution()
    {
    }

    public AtlasDataResolution(float scale) => _scale = scale;

    /// <summary>Pixels for one unit of the interface.</summary>
    public float Scale => _scale;

    public DictionaryStringSpriteData SpriteDataList => _spriteDataList;

    /// <summary>The materials of its pages, for atlases that are downloaded.</summary>
    public List<AssetReference> MaterialAssetReferences => _materialAssetReferences;

    /// <returns>Null when no page has this material.</returns>
    public AssetReference GetMaterialAssetReference(string guid) => _materialAssetReferences.Find(reference => reference.Guid == guid);

    public void ClearData() => _spriteDataList.Clear();

    public override string ToString() => $"@{_scale}x";
}
