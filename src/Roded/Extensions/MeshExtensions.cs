using System;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Changes how pictures and colours lie on a mesh.</summary>
public static class MeshExtensions
{
    /// <summary>A copy on which the pictures of these sets of coordinates, both ends included, lie the other way round.</summary>
    public static Mesh MirrorU(this Mesh self, int startChannel = 0, int endChannel = 0)
    {
        ThrowIfMissing(self);
        ThrowIfNoChannel(startChannel, nameof(startChannel));
        ThrowIfNoChannel(endChannel, nameof(endChannel));
        var mirrored = self.Copy();
        for (var channel = startChannel; channel <= endChannel; channel++)
        {
            mirrored.SetTexCoords(channel, Array.ConvertAll(self.GetTexCoords(channel), static at => new Vector4(1 - at.X, at.Y, at.Z, at.W)));
        }
        return mirrored;
    }

    public static void SetVertexColors(this Mesh self, Color color)
    {
        ThrowIfMissing(self);
        var colors = new Color32[self.Vertices.Length];
        Array.Fill(colors, color);
        self.Colors = colors;
        self.MarkChanged();
    }

    private static void ThrowIfNoChannel(int channel, string name)
    {
        if (channel is < 0 or >= Mesh.TexCoordSets)
        {
            throw new ArgumentOutOfRangeException(name);
        }
    }
}
