/*
 * Turns a laid out text into quads of a mesh. Write calls WriteLayer once for each layer that the
 * look asks for, and each call walks all letters, puts missing ones into the atlas and adds a quad
 * for each that has a place there. Lengths are in units of a tenth of the font's size until they
 * are multiplied by the letter's own unit. Pictures follow after all layers.
 */
using System;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Screen.Letters;

/// <summary>Makes triangles of a text: first all shadows, then all rims, then the letters, so that none covers its neighbour.</summary>
internal static class LetterWriter
{
    /// <summary>
    /// The shift to the right for each unit of height: 7 units up it is 1.4, and below the letter's
    /// origin it goes left.
    /// </summary>
    private const float Slant = 0.2f;

    /// <summary>Soft edges of the smallest letters reach this far beyond the pen.</summary>
    private const float Edge = 0.6f;

    /// <summary>
    /// Shift, Grow and Softness are in units. Without a colour the letters keep their own, so the
    /// default value is the plain layer.
    /// </summary>
    private readonly record struct Layer(Vector2 Shift, float Grow, float Softness, Color? Color);

    /// <param name="corner">The top left corner of the text's area.</param>
    public static void Write(FlatMesh mesh, TextLayout text, Vector2 corner, Color color, in LetterLook look)
    {
        mesh.Use(null, LetterAtlas.Material);
        // From a share of the size to units: 0.05 becomes 0.5.
        var rim = look.OutlineWidth * 10;
        if (!look.ShadowOffset.Equals(Vector2.Zero) || look.ShadowSoftness > 0)
        {
            // The shadow grows by the rim too, or it would be narrower than the outlined letter.
            WriteLayer(mesh, text, corner, color, new Layer(look.ShadowOffset * 10, rim, look.ShadowSoftness * 10, look.ShadowColor));
        }
        if (rim > 0)
        {
            WriteLayer(mesh, text, corner, color, new Layer(default, rim, 0, look.OutlineColor));
        }
        WriteLayer(mesh, text, corner, color, default);
        // Each picture switches the mesh to its own texture, so they wait until the layers with
        // the letters' material are done.
        foreach (ref readonly var letter in text.Letters)
        {
            if (Alive(letter.Picture))
            {
                WritePicture(mesh, letter, corner, text.FontSize / 10 * letter.Size, color.A);
            }
        }
    }

    private static void WriteLayer(FlatMesh mesh, TextLayout text, Vector2 corner, Color color, in Layer layer)
    {
        var atlas = LetterAtlas.Current;
        foreach (ref readonly var letter in text.Letters)
        {
            // Line breaks, pictures and spaces have nothing to draw here.
            if (letter.Glyph is not { Shape.IsEmpty: false } glyph)
            {
                continue;
            }
            atlas.Place(glyph);
            // The atlas had no room for this letter or it is too large, so it is left out while
            // its space stays.
            if (glyph.AtlasX < 0)
            {
                continue;
            }
            var isBold = letter.Style.HasFlag(FontStyle.Bold);
            var pen = (isBold ? text.Font.BoldPen : text.Font.Pen) / 2 + layer.Grow;
            // For a pen of 1.2 and a rim of 0.5 this is 0.6 + 0.5 + 0.6 = 1.7. It must not exceed
            // the atlas's reach, as the texture has no more room around a letter.
            var reach = MathF.Min(LetterAtlas.Reach, pen + layer.Softness + Edge);
            Vector2 min = glyph.Shape.Min - Vector2.One * reach, max = glyph.Shape.Max + Vector2.One * reach;
            var unit = text.FontSize / 10 * letter.Size;
            // A bold pen of 1.6 instead of 1.2 reaches 0.2 further left, so the letter moves right
            // by that much.
            var extra = isBold ? (text.Font.BoldPen - text.Font.Pen) / 2 : 0;
            var origin = corner + new Vector2(letter.X, letter.Y) + (layer.Shift + new Vector2(glyph.Start + extra, 0)) * unit;
            var slant = letter.Style.HasFlag(FontStyle.Italic) ? Slant : 0;
            // Each colour's alpha is multiplied by the text's, so that rim, shadow and coloured
            // words fade along with it.
            Color32 ink = layer.Color is { } own ? own.WithAlpha(own.A * color.A) : letter.Color is { } marked ? marked.WithAlpha(marked.A * color.A) : color;
            // The layer's number and the softness share a value; see the shader.
            var how = new Vector2(pen, glyph.Layer + 0.05f + MathF.Min(layer.Softness, 0.9f));
            var first = mesh.Vertices.Count;
            for (var i = 0; i < 4; i++)
            {
                // The corners go bottom left, top left, top right, bottom right. Only the position
                // is slanted, not the texture coordinate, which is what leans the letter.
                var point = new Vector2(i is 0 or 1 ? min.X : max.X, i is 0 or 3 ? min.Y : max.Y);
                mesh.Vertices.Add(new FlatVertex
                {
                    Position = origin + new Vector2(point.X + point.Y * slant, point.Y) * unit,
                    TexCoord = glyph.AtlasOrigin + point * LetterAtlas.TexelsPerUnit,
                    Extra = how,
                    Color = ink,
                });
            }
            mesh.AddQuad(first);
        }
    }

    /// <summary>
    /// The advance includes one unit of room, half on each side, so the picture is one unit
    /// narrower and begins half a unit in. White leaves its colours as they are.
    /// </summary>
    private static void WritePicture(FlatMesh mesh, in Letter letter, Vector2 corner, float unit, float alpha)
    {
        var picture = letter.Picture!;
        mesh.Use(picture.Texture, null);
        var at = corner + new Vector2(letter.X + 0.5f * unit, letter.Y - 1.2f * unit);
        var size = new Vector2((letter.Advance - 1) * unit, Letter.PictureHeight * unit);
        mesh.AddPicture(picture, new Rect(at, size), Color.White.WithAlpha(alpha));
    }
}
