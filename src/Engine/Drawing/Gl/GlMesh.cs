using System;
using System.Runtime.CompilerServices;
using Engine.Numbers;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>A mesh on the graphics card.</summary>
internal sealed unsafe class GlMesh
{
    private static readonly ConditionalWeakTable<Mesh, GlMesh> s_meshes = [];

    private readonly uint[] _buffers = new uint[10];
    private readonly long[] _sizes = new long[10];
    private readonly uint _array;
    private readonly int _context = Garbage.Context;
    private int _version = -1;
    private int _buildVersion = -1;
    private int[] _partStarts = [];
    private int[] _partLengths = [];
    private bool _isLarge;

    private GlMesh(GL gl) => _array = gl.GenVertexArray();

    ~GlMesh()
    {
        Garbage.Leave(Garbage.Kind.VertexArray, _array, _context);
        for (var i = 0; i < _buffers.Length; i++)
        {
            Garbage.Leave(Garbage.Kind.Buffer, _buffers[i], _context);
            if (_context == Garbage.Context)
            {
                GlStock.Resize(ref _sizes[i], 0);
            }
        }
    }

    /// <summary>Uploads the mesh if it has changed, and binds it.</summary>
    public static GlMesh Bind(GL gl, Mesh mesh)
    {
        if (!s_meshes.TryGetValue(mesh, out var own))
        {
            s_meshes.Add(mesh, own = new GlMesh(gl));
        }
        gl.BindVertexArray(own._array);
        if (own._version != mesh.Version)
        {
            own._version = mesh.Version;
            own.Upload(gl, mesh);
        }
        return own;
    }

    public static bool IsKnown(Mesh mesh) => s_meshes.TryGetValue(mesh, out _);

    public static void Forget() => s_meshes.Clear();

    public int Draw(GL gl, int part, int copies)
    {
        var type = _isLarge ? DrawElementsType.UnsignedInt : DrawElementsType.UnsignedShort;
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)_partLengths[part], type, (void*)(_partStarts[part] * (nint)(_isLarge ? 4 : 2)), (uint)copies);
        return _partLengths[part] / 3 * copies;
    }

    private void Upload(GL gl, Mesh mesh)
    {
        Set<Vector3>(gl, 0, mesh.Vertices, 3, VertexAttribPointerType.Float, false, default);
        Set<Vector3>(gl, 1, mesh.Normals, 3, VertexAttribPointerType.Float, false, new Vector4(0, 1));
        Set<Color32>(gl, 2, mesh.Colors, 4, VertexAttribPointerType.UnsignedByte, true, Vector4.One);
        for (var set = 0; set < 4; set++)
        {
            Set<Vector4>(gl, 3 + set, mesh.GetTexCoords(set), 4, VertexAttribPointerType.Float, false, default);
        }
        if (_buildVersion != mesh.BuildVersion)
        {
            _buildVersion = mesh.BuildVersion;
            UploadWeights(gl, mesh);
            UploadTriangles(gl, mesh);
        }
    }

    private void UploadWeights(GL gl, Mesh mesh)
    {
        var bones = new Vector4[mesh.Weights.Length];
        var weights = new Vector4[mesh.Weights.Length];
        for (var i = 0; i < bones.Length; i++)
        {
            ref var w = ref mesh.Weights[i];
            bones[i] = new Vector4(w.Bone0, w.Bone1, w.Bone2, w.Bone3);
            weights[i] = new Vector4(w.Weight0, w.Weight1, w.Weight2, w.Weight3);
        }
        Set<Vector4>(gl, 7, bones, 4, VertexAttribPointerType.Float, false, default);
        Set<Vector4>(gl, 8, weights, 4, VertexAttribPointerType.Float, false, default);
    }

    private void Set<T>(GL gl, int slot, ReadOnlySpan<T> values, int size, VertexAttribPointerType type, bool isRatio, Vector4 absent) where T : unmanaged
    {
        if (values.Length == 0)
        {
            gl.DisableVertexAttribArray((uint)slot);
            gl.VertexAttrib4((uint)slot, absent.X, absent.Y, absent.Z, absent.W);
            return;
        }
        if (_buffers[slot] == 0)
        {
            _buffers[slot] = gl.GenBuffer();
        }
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffers[slot]);
        gl.BufferData(BufferTargetARB.ArrayBuffer, values, BufferUsageARB.StaticDraw);
        GlStock.Resize(ref _sizes[slot], (long)values.Length * sizeof(T));
        GlStock.AddVertices(_sizes[slot]);
        gl.EnableVertexAttribArray((uint)slot);
        gl.VertexAttribPointer((uint)slot, size, type, isRatio, (uint)sizeof(T), null);
    }

    private void UploadTriangles(GL gl, Mesh mesh)
    {
        _isLarge = mesh.Vertices.Length > ushort.MaxValue;
        _partStarts = new int[mesh.Triangles.Length];
        _partLengths = new int[mesh.Triangles.Length];
        var count = 0;
        for (var part = 0; part < mesh.Triangles.Length; part++)
        {
            (_partStarts[part], _partLengths[part]) = (count, mesh.Triangles[part].Length);
            count += mesh.Triangles[part].Length;
        }
        if (_buffers[9] == 0)
        {
            _buffers[9] = gl.GenBuffer();
        }
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _buffers[9]);
        GlStock.Resize(ref _sizes[9], count * (_isLarge ? 4L : 2L));
        GlStock.AddIndices(_sizes[9]);
        if (_isLarge)
        {
            var all = new int[count];
            for (var part = 0; part < _partStarts.Length; part++)
            {
                mesh.Triangles[part].CopyTo(all, _partStarts[part]);
            }
            gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, all, BufferUsageARB.StaticDraw);
            return;
        }
        var small = new ushort[count];
        for (var part = 0; part < _partStarts.Length; part++)
        {
            for (var i = 0; i < _partLengths[part]; i++)
            {
                small[_partStarts[part] + i] = (ushort)mesh.Triangles[part][i];
            }
        }
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, small, BufferUsageARB.StaticDraw);
    }
}
