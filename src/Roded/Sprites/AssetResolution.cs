using System;
using Engine.Objects;

namespace Roded.Sprites;

/// <summary>For screens of which sharpness something is painted, and in pages of which size. The sharpest comes first.</summary>
[Serializable]
public abstract class AssetResolution : IComparable<AssetResolution>
{
    public const int DefaultTextureMaximumSize = 1024;
    public const int DefaultDicingSize = 64;

    [Authored]
    private float _scale = 1;

    [Authored]
    private int _maxAtlasSize = DefaultTextureMaximumSize;

    [Authored]
    private int _dicingSize = DefaultDicingSize;

    [Authored]
    private bool _isEnabled = true;

    /// <summary>Pixels for one unit of the interface; keeps its value when it is given none above 0.</summary>
    public float Scale
    {
        get => _scale;
        set => _scale = value > 0 ? value : _scale;
    }

    /// <summary>The longest edge of a page, in pixels.</summary>
    public int MaxAtlasSize
    {
        get => _maxAtlasSize;
        set => _maxAtlasSize = value;
    }

    /// <summary>The edge of a tile when pictures are cut into such; at least 2.</summary>
    public int DicingSize
    {
        get => _dicingSize;
        set => _dicingSize = value > 1 ? value : _dicingSize;
    }

    public bool IsEnabled
    {
        get => _isEnabled;
        set => _isEnabled = value;
    }

    public static bool operator ==(AssetResolution a, AssetResolution b) => a is null || b is null ? a is null && b is null : a._scale == b._scale;

    public static bool operator !=(AssetResolution a, AssetResolution b) => !(a == b);

    public int CompareTo(AssetResolution other) => other is null ? -1 : other._scale.CompareTo(_scale);

    // Two of one scale are as good as each other, but not one and the same.
    public override bool Equals(object other) => ReferenceEquals(this, other);

    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"@{_scale}x";
}
