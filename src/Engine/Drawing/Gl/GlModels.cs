using System;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Engine.Numbers;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>
/// All meshes that don't change, together: their vertices are in one texture, their indices in one buffer. So one call can
/// draw any number of different meshes.
/// </summary>
internal sealed unsafe class GlModels
{
    /// <summary>Texels in a row of the texture; each mesh begins with a row. The shader knows it too.</summary>
    public const int RowLength = 512;

    public const int Unit = 15;

    private const int TexelSize = 4 * sizeof(uint);
    private const int FirstRows = 1024;
    private const int FirstCorners = 1 << 20;

    private readonly GL _gl;
    private readonly int _mostRows;
    private readonly ConditionalWeakTable<Mesh, Model> _models = [];
    private readonly ConcurrentQueue<Model> _left = new();
    private readonly GlRanges _rows = new(FirstRows);
    private readonly GlRanges _corners = new(FirstCorners);
    private uint _texture;
    private uint _buffer;
    private long _textureSize;
    private long _bufferSize;
    private uint[] _packed = new uint[RowLength * 4 * 16];
    private ushort[] _small = new ushort[1024];

    /// <summary>The position of a mesh in the texture.</summary>
    public sealed class Model(GlModels owner)
    {
        /// <summary>The number of texels for each vertex.</summary>
        public int Texels { get; internal set; }

        internal int Version = -1;
        internal int Row;
        internal int RowCount;
        internal int Corner;
        internal int CornerCount;

        // Where each part starts, then each part of each coarser level, then of each coarser shape.
        internal int[] PartStarts = [];

        // The cells of each part that was drawn; null for a part that is drawn as a whole.
        internal MeshCell[]?[] Cells = [];
        internal ThinnedMesh[] Levels = [];
        internal ThinnedMesh[] Shapes = [];

        ~Model() => owner._left.Enqueue(this);

        /// <summary>Counted in texels.</summary>
        public int FirstVertex => Row * RowLength;

        /// <summary>In bytes.</summary>
        public nint CornersOf(int part, int level) => (Corner + PartStarts[NumberOf(part, level)]) * (nint)sizeof(ushort);

        internal int NumberOf(int part, int level) => (level < 0 ? Levels.Length - level : level) * (PartStarts.Length / (Levels.Length + Shapes.Length + 1)) + part;
    }

    public GlModels(GL gl)
    {
        _gl = gl;
        _mostRows = gl.GetInteger(GetPName.MaxTextureSize);
        Array = gl.GenVertexArray();
        _texture = MakeTexture(FirstRows);
        _buffer = MakeBuffer(FirstCorners);
    }

    /// <summary>Reads no vertices, only corners.</summary>
    public uint Array { get; }

    public bool Has(Mesh mesh) => _models.TryGetValue(mesh, out var model) && model.Version == mesh.Version;

    /// <summary>Takes back the room of meshes that are gone.</summary>
    public void BeginFrame()
    {
        while (_left.TryDequeue(out var model))
        {
            GiveBack(model);
        }
    }

    public void Bind()
    {
        _gl.ActiveTexture(TextureUnit.Texture0 + Unit);
        _gl.BindTexture(TextureTarget.Texture2D, _texture);
    }

    /// <summary>The mesh as it is now, or null when there is no room left for it.</summary>
    public Model? Find(Mesh mesh)
    {
        if (!_models.TryGetValue(mesh, out var model))
        {
            _models.Add(mesh, model = new Model(this));
        }
        if (model.Version != mesh.Version)
        {
            mesh.Restlessness += model.Version < 0 ? 0 : 1;
            model.Version = mesh.Version;
            GiveBack(model);
            if (!Store(model, mesh))
            {
                GiveBack(model);
                // The next one may be smaller, but this one would try again in each frame.
                mesh.Restlessness = int.MaxValue;
            }
        }
        else if ((model.Levels != mesh.Detail.Levels || model.Shapes != mesh.Detail.Shapes) && model.RowCount > 0)
        {
            StoreCorners(model, mesh);
        }
        return model.RowCount > 0 ? model : null;
    }

    /// <summary>
    /// The parts of a long list of triangles that can be left out when they are out of sight; empty for a mesh that is always
    /// drawn completely.
    /// </summary>
    public MeshCell[] FindCells(Model model, Mesh mesh, int part, int level)
    {
        var number = model.NumberOf(part, level);
        if (model.Cells[number] is { } known)
        {
            return known;
        }
        var corners = mesh.Detail.GetTriangles(level, part);
        // Where bones pull at it nobody knows where its parts are.
        if (mesh.BindPoses.Length > 0 || !MeshCell.IsWorthIt(corners.Length))
        {
            return model.Cells[number] = [];
        }
        var small = System.Array.ConvertAll(corners, static corner => (ushort)corner);
        var cells = MeshCell.Split(mesh.Vertices, small);
        _gl.BindVertexArray(Array);
        _gl.BufferSubData<ushort>(BufferTargetARB.ElementArrayBuffer, model.CornersOf(part, level), small);
        GlStock.AddIndices(small.Length * sizeof(ushort));
        return model.Cells[number] = cells;
    }

    private bool Store(Model model, Mesh mesh)
    {
        model.Texels = mesh.BindPoses.Length > 0 || mesh.GetTexCoords(1).Length > 0 ? 3 : 2;
        var rows = (mesh.Vertices.Length * model.Texels + RowLength - 1) / RowLength;
        if (rows == 0 || !TakeRows(model, rows))
        {
            return false;
        }
        if (_packed.Length < rows * RowLength * 4)
        {
            _packed = new uint[rows * RowLength * 4];
        }
        Pack(mesh, _packed);
        Bind();
        fixed (uint* packed = _packed)
        {
            _gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, model.Row, RowLength, (uint)rows, PixelFormat.RgbaInteger, PixelType.UnsignedInt, packed);
        }
        GlStock.AddVertices((long)rows * RowLength * TexelSize);
        StoreCorners(model, mesh);
        return true;
    }

    private void StoreCorners(Model model, Mesh mesh)
    {
        var (detail, parts, count) = (mesh.Detail, mesh.Triangles.Length, 0);
        (model.Levels, model.Shapes) = (detail.Levels, detail.Shapes);
        model.PartStarts = new int[(model.Levels.Length + model.Shapes.Length + 1) * parts];
        model.Cells = new MeshCell[]?[model.PartStarts.Length];
        for (var i = 0; i < model.PartStarts.Length; i++)
        {
            model.PartStarts[i] = count;
            var level = i / parts;
            var corners = detail.GetTriangles(level > model.Levels.Length ? model.Levels.Length - level : level, i % parts);
            if (_small.Length < count + corners.Length)
            {
                System.Array.Resize(ref _small, (count + corners.Length) * 2);
            }
            foreach (var corner in corners)
            {
                _small[count++] = (ushort)corner;
            }
        }
        GiveBackCorners(model);
        TakeCorners(model, count);
        _gl.BindVertexArray(Array);
        _gl.BufferSubData<ushort>(BufferTargetARB.ElementArrayBuffer, (nint)model.Corner * sizeof(ushort), _small.AsSpan(0, count));
        GlStock.AddIndices(count * sizeof(ushort));
    }

    // Two texels a vertex, and a third where bones pull or second coordinates are: the shader takes them apart again.
    private static void Pack(Mesh mesh, uint[] into)
    {
        var (coordinates, second, outwards) = (mesh.GetTexCoords(0), mesh.GetTexCoords(1), mesh.GetTexCoords(3));
        var at = 0;
        for (var i = 0; i < mesh.Vertices.Length; i++)
        {
            var place = mesh.Vertices[i];
            into[at++] = Bits(place.X);
            into[at++] = Bits(place.Y);
            into[at++] = Bits(place.Z);
            into[at++] = PackWay(mesh.Normals.Length > 0 ? mesh.Normals[i] : Vector3.Up);
            into[at++] = mesh.Colors.Length > 0 ? Unsafe.BitCast<Color32, uint>(mesh.Colors[i]) : uint.MaxValue;
            into[at++] = coordinates.Length > 0 ? Bits(coordinates[i].X) : 0;
            into[at++] = coordinates.Length > 0 ? Bits(coordinates[i].Y) : 0;
            into[at++] = outwards.Length > 0 ? PackWay((Vector3)outwards[i]) : 0;
            if (mesh.BindPoses.Length > 0)
            {
                var w = mesh.Weights.Length > 0 ? mesh.Weights[i] : default;
                into[at++] = (uint)(w.Bone0 | w.Bone1 << 8 | w.Bone2 << 16 | w.Bone3 << 24);
                into[at++] = Share(w.Weight0) | Share(w.Weight1) << 16;
                into[at++] = Share(w.Weight2) | Share(w.Weight3) << 16;
                into[at++] = 0;
            }
            else if (second.Length > 0)
            {
                into[at++] = Bits(second[i].X);
                into[at++] = Bits(second[i].Y);
                into[at++] = Bits(second[i].Z);
                into[at++] = Bits(second[i].W);
            }
        }

        static uint Bits(float number) => BitConverter.SingleToUInt32Bits(number);
        static uint Share(float weight) => (uint)MathF.Round(Maths.Clamp01(weight) * ushort.MaxValue);
    }

    // A direction as a spot on an unfolded octahedron.
    private static uint PackWay(Vector3 way)
    {
        var size = MathF.Abs(way.X) + MathF.Abs(way.Y) + MathF.Abs(way.Z);
        if (!(size > 0))
        {
            return PackWay(Vector3.Up);
        }
        float x = way.X / size, z = way.Z / size;
        if (way.Y < 0)
        {
            (x, z) = ((1 - MathF.Abs(z)) * (x < 0 ? -1 : 1), (1 - MathF.Abs(x)) * (z < 0 ? -1 : 1));
        }
        return Part(x) | Part(z) << 16;

        static uint Part(float part) => (uint)(int)MathF.Round(part * short.MaxValue) & ushort.MaxValue;
    }

    private void GiveBack(Model model)
    {
        if (model.RowCount > 0)
        {
            _rows.GiveBack(model.Row, model.RowCount);
        }
        model.RowCount = 0;
        GiveBackCorners(model);
    }

    private void GiveBackCorners(Model model)
    {
        if (model.CornerCount > 0)
        {
            _corners.GiveBack(model.Corner, model.CornerCount);
        }
        model.CornerCount = 0;
    }

    private bool TakeRows(Model model, int count)
    {
        while ((model.Row = _rows.Take(count)) < 0)
        {
            if (_rows.Length == _mostRows)
            {
                return false;
            }
            var rows = Math.Min(_rows.Length * 2, _mostRows);
            var (old, frame) = (_texture, _gl.GenFramebuffer());
            _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
            _gl.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, old, 0);
            _texture = MakeTexture(rows);
            _gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, 0, 0, RowLength, (uint)_rows.Length);
            _gl.DeleteFramebuffer(frame);
            _gl.DeleteTexture(old);
            _rows.Grow(rows);
        }
        model.RowCount = count;
        return true;
    }

    private void TakeCorners(Model model, int count)
    {
        while ((model.Corner = _corners.Take(count)) < 0)
        {
            var (old, length) = (_buffer, _corners.Length * 2);
            _buffer = MakeBuffer(length);
            _gl.BindBuffer(BufferTargetARB.CopyReadBuffer, old);
            _gl.CopyBufferSubData(CopyBufferSubDataTarget.CopyReadBuffer, CopyBufferSubDataTarget.ElementArrayBuffer, 0, 0, (nuint)_corners.Length * sizeof(ushort));
            _gl.DeleteBuffer(old);
            _corners.Grow(length);
        }
        model.CornerCount = count;
    }

    // Left bound.
    private uint MakeTexture(int rows)
    {
        var texture = _gl.GenTexture();
        _gl.ActiveTexture(TextureUnit.Texture0 + Unit);
        GlCopies.Allocate(_gl, texture, rows);
        GlStock.Resize(ref _textureSize, (long)rows * RowLength * TexelSize);
        return texture;
    }

    private uint MakeBuffer(int corners)
    {
        var buffer = _gl.GenBuffer();
        _gl.BindVertexArray(Array);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer);
        _gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)corners * sizeof(ushort), null, BufferUsageARB.StaticDraw);
        GlStock.Resize(ref _bufferSize, (long)corners * sizeof(ushort));
        return buffer;
    }
}
