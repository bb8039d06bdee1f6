using System;
using System.IO;
using Engine.Objects;

namespace Roded.Sprites.AtlasBuilder;

/// <summary>A picture that goes onto an atlas, and which of its points stands at its object's place.</summary>
[Serializable]
public sealed class RodedSpriteAtlasBuilderTextureInfo
{
    [Authored]
    private string _texturePath = "";

    [Authored]
    private string _name = "";

    [Authored]
    private RodedSpriteAnchor _anchor = RodedSpriteAnchor.MiddleCenter;

    [Authored]
    private float _customAnchorX;

    [Authored]
    private float _customAnchorY;

    [Authored]
    private bool _overlapVertices;

    [Authored]
    private bool _isEmpty;

    public RodedSpriteAtlasBuilderTextureInfo()
    {
    }

    public RodedSpriteAtlasBuilderTextureInfo(string texturePath) => TexturePath = texturePath;

    /// <summary>Setting the path also names the picture after its file.</summary>
    public string TexturePath
    {
        get => _texturePath;
        set
        {
            _texturePath = value;
            var (file, extension) = (Path.GetFileName(value), Path.GetExtension(value));
            _name = extension.Length > 0 ? file.Replace(extension, "", StringComparison.Ordinal) : file;
        }
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public RodedSpriteAnchor Anchor
    {
        get => _anchor;
        set => _anchor = value;
    }

    /// <summary>0 to 1 from the left.</summary>
    public float CustomAnchorX
    {
        get => _customAnchorX;
        set => _customAnchorX = value;
    }

    /// <summary>0 to 1 from the bottom.</summary>
    public float CustomAnchorY
    {
        get => _customAnchorY;
        set => _customAnchorY = value;
    }

    public bool OverlapVertices
    {
        get => _overlapVertices;
        set => _overlapVertices = value;
    }

    public bool IsEmpty
    {
        get => _isEmpty;
        set => _isEmpty = value;
    }
}
