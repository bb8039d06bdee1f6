using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Sprites.AtlasBuilder;

/// <summary>A resolution in which an atlas is made, with the result of the last build.</summary>
[Serializable]
public sealed class AtlasBuilderResolution : AssetResolution
{
    [Authored]
    private List<AtlasBuilderResolutionAtlas> _atlases = [];

    [Authored]
    private float _reuse;

    [Authored]
    private List<string> _textures = [];

    [Authored]
    private List<List<string>> _textureGroups = [];

    /// <summary>Whether its part of the builder's panel is open.</summary>
    public bool IsFoldout;

    public List<AtlasBuilderResolutionAtlas> Atlases => _atlases;

    /// <summary>The share of the pages that serves several pictures.</summary>
    public float Reuse
    {
        get => float.IsNaN(_reuse) ? 0 : _reuse;
        set => _reuse = value;
    }

    public List<string> Textures => _textures;

    public List<List<string>> TextureGroups => _textureGroups;
}

/// <summary>A page, and how many percent of it are empty.</summary>
[Serializable]
public sealed class AtlasBuilderResolutionAtlas
{
    [Authored]
    private float _wastage;

    [Authored]
    private int _width;

    [Authored]
    private int _height;

    public AtlasBuilderResolutionAtlas()
    {
    }

    public AtlasBuilderResolutionAtlas(float wastage, int width, int height) => (_wastage, _width, _height) = (wastage, width, height);

    public float Wastage => _wastage;

    public int Width => _width;

    public int Height => _height;

    public override string ToString() => $"{_width} x {_height}, {_wastage:0.00}% of wastage";
}
