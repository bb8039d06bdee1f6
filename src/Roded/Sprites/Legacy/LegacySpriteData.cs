using System;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Sprites.Legacy;

/// <summary>The format of pictures in older atlases, which can be read but not drawn.</summary>
[Serializable]
public sealed class LegacySpriteData
{
    public string Name = "";
    public Vector3[] Vertices = [];
    public Vector2[] Uvs = [];
    public int[] Indices = [0, 3, 1, 2, 3, 0];
    public Material Material;
    public string SourceTextureGuid = "";
}
