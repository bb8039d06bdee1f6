using System;
using System.Runtime.InteropServices;
using Engine.Numbers;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>
/// The values that differ between the copies of a mesh, in a texture that all vertex shaders can read: their positions,
/// their own numbers, and the poses of their bones. A pose is written once, however often the figure is drawn.
/// </summary>
internal sealed unsafe class GlCopies(GL gl)
{
    public const int Unit = 14;

    /// <summary>Texels of a copy: where its vertices and its bones begin and how long a vertex is, its place in three rows, and its own numbers. The shader knows it too.</summary>
    private const int Size = 4 + Shader.Slots;

    private const int RowLength = GlModels.RowLength;

    // The card may still be busy with the frame before.
    private readonly (uint Texture, int Rows)[] _textures = new (uint, int)[3];
    private readonly Matrix[] _places = new Matrix[ShaderText.MostBones];
    private Vector4[] _data = new Vector4[RowLength * 64];
    private int _count;
    private int _uploaded;
    private int _picture = -1;

    /// <summary>Numbers the things of a list, so that neighbours have neighbouring numbers. Hidden ones and those without a mesh on the card get -1.</summary>
    public void Add(Span<DrawItem> items, Func<Mesh, GlModels.Model?> find)
    {
        if (_picture != Picture.Number)
        {
            (_picture, _count, _uploaded) = (Picture.Number, 0, 0);
        }
        foreach (ref readonly var item in items)
        {
            if (item.HasBones && item.Renderer is SkinnedRenderer figure && figure.BonesWritten != _picture)
            {
                figure.BonesWritten = _picture;
                figure.FirstBone = AddBones(figure, item.Mesh);
            }
        }
        // A copy never reaches into the next row.
        _count = (_count + Size - 1) / Size * Size;
        foreach (ref var item in items)
        {
            item.Copy = -1;
            // Hidden ones too, so that they are there once somebody sees them.
            item.Model = item.IsStill ? find(item.Mesh) : null;
            if (item.IsHidden || (item.IsStill && item.Model is null))
            {
                continue;
            }
            item.Copy = _count / Size;
            var own = Take(Size);
            var bone = item.Renderer is SkinnedRenderer figure ? figure.FirstBone : 0;
            own[0] = new Vector4(Bits(item.Model?.FirstVertex ?? 0), Bits(bone), Bits(item.Model?.Texels ?? 0));
            WriteRows(item.Mesh.IsInWorldSpace ? Matrix.Identity : item.Renderer.Transform.World, own[1..]);
            item.Renderer.SlotsFor(item.Material).CopyTo(own[4..]);
        }
        Upload();

        static float Bits(int number) => BitConverter.Int32BitsToSingle(number);
    }

    /// <summary>Binds the texture for the next draw call.</summary>
    public void Bind()
    {
        gl.ActiveTexture(TextureUnit.Texture0 + Unit);
        gl.BindTexture(TextureTarget.Texture2D, _textures[_picture % _textures.Length].Texture);
    }

    /// <summary>Makes room in the bound texture, for numbers that are taken as they are.</summary>
    public static void Allocate(GL gl, uint texture, int rows)
    {
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba32ui, RowLength, (uint)rows, 0, PixelFormat.RgbaInteger, PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
    }

    private int AddBones(SkinnedRenderer figure, Mesh mesh)
    {
        var places = _places.AsSpan(0, Math.Min(mesh.BindPoses.Length, _places.Length));
        figure.GetBonePlaces(places);
        var first = _count;
        var rows = Take(places.Length * 3);
        for (var i = 0; i < places.Length; i++)
        {
            WriteRows(places[i], rows[(i * 3)..]);
        }
        return first;
    }

    private Span<Vector4> Take(int count)
    {
        if (_data.Length < _count + count)
        {
            Array.Resize(ref _data, _data.Length * 2);
        }
        _count += count;
        return _data.AsSpan(_count - count, count);
    }

    private static void WriteRows(in Matrix place, Span<Vector4> rows)
    {
        rows[0] = new Vector4(place.Right.X, place.Up.X, place.Forward.X, place.Position.X);
        rows[1] = new Vector4(place.Right.Y, place.Up.Y, place.Forward.Y, place.Position.Y);
        rows[2] = new Vector4(place.Right.Z, place.Up.Z, place.Forward.Z, place.Position.Z);
    }

    private void Upload()
    {
        Bind();
        ref var texture = ref _textures[_picture % _textures.Length];
        // The last row is written completely, even if only a part of it is used.
        var rows = (_count + RowLength - 1) / RowLength;
        if (_data.Length < rows * RowLength)
        {
            Array.Resize(ref _data, rows * RowLength);
        }
        if (texture.Rows < rows)
        {
            gl.DeleteTexture(texture.Texture);
            texture = (gl.GenTexture(), _data.Length / RowLength);
            Allocate(gl, texture.Texture, texture.Rows);
            _uploaded = 0;
        }
        var from = _uploaded / RowLength;
        if (rows > from)
        {
            gl.TexSubImage2D<Vector4>(TextureTarget.Texture2D, 0, 0, from, RowLength, (uint)(rows - from), PixelFormat.RgbaInteger, PixelType.UnsignedInt,
                MemoryMarshal.CreateReadOnlySpan(ref _data[from * RowLength], (rows - from) * RowLength));
        }
        _uploaded = _count;
    }
}
