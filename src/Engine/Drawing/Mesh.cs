using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>How much a vertex follows up to four bones. The weights add up to 1.</summary>
public struct BoneWeights
{
    public int Bone0, Bone1, Bone2, Bone3;
    public float Weight0, Weight1, Weight2, Weight3;

    /// <summary>How much of it follows other bones, from 0 to 1.</summary>
    internal readonly float DifferenceTo(in BoneWeights other)
        => Weight0 + other.Weight0 > 0 ? MathF.Max(1 - Shared(Bone0, Weight0, other) - Shared(Bone1, Weight1, other) - Shared(Bone2, Weight2, other) - Shared(Bone3, Weight3, other), 0) : 0;

    private static float Shared(int bone, float weight, in BoneWeights other)
        => weight <= 0 ? 0 : MathF.Min(weight, (other.Bone0 == bone ? other.Weight0 : 0) + (other.Bone1 == bone ? other.Weight1 : 0)
            + (other.Bone2 == bone ? other.Weight2 : 0) + (other.Bone3 == bone ? other.Weight3 : 0));
}

/// <summary>A shape that can be mixed in, such as a smile: how far each vertex moves.</summary>
public sealed record BlendShape(string Name, Vector3[] Moves, Vector3[]? NormalMoves);

/// <summary>
/// Triangles. Lists are empty or as long as <see cref="Vertices"/>. Left-handed: seen from outside, corners run clockwise.
/// After changing a list's content in place, call <see cref="MarkChanged"/>.
/// </summary>
public sealed class Mesh : EngineObject, ILargeAsset
{
    public const int TexCoordSets = 8;

    /// <summary>The set that holds no places on a texture, but the ways outwards in which a line around the mesh lies.</summary>
    public const int OutlineSet = 3;

    // A mesh that has changed more often than this is drawn by itself.
    private const int MostRestlessness = 3;

    private readonly Vector4[]?[] _texCoords = new Vector4[]?[TexCoordSets];
    private Bounds? _bounds;
    private bool _isPlain;
    private int _plainFor = -1;
    private (int Version, Bounds?[] Boxes) _boneBoxes = (-1, []);

    // Reads its corners; null when they are here.
    private volatile Action<Mesh>? _rest;
    private bool _isArriving;

    public string Name { get; set; } = "";

    public Vector3[] Vertices { get => WithRest(ref field); set => Change(out field, value); } = [];
    public Vector3[] Normals { get => WithRest(ref field); set => Change(out field, value); } = [];
    public Color32[] Colors { get => WithRest(ref field); set => Change(out field, value); } = [];
    public BoneWeights[] Weights { get => WithRest(ref field); set => Change(out field, value); } = [];

    /// <summary>Three a triangle, for each material of the renderer in turn.</summary>
    public int[][] Triangles { get => WithRest(ref field); set => Change(out field, value); } = [[]];

    public IReadOnlyList<BlendShape> BlendShapes { get; set; } = [];

    /// <summary>For each bone, from the mesh's space at rest to the bone's.</summary>
    public Matrix[] BindPoses { get; set => Change(out field, value); } = [];

    /// <summary>The vertices are in world space, so the object's own position is ignored.</summary>
    internal bool IsInWorldSpace { get; set; }

    /// <summary>The mesh changes while it is shown, so the boxes around its renderers are never final.</summary>
    internal bool IsRestless { get; private set; }

    /// <summary>Another class uses the box around the mesh.</summary>
    internal bool IsRelied { get; set; }

    /// <summary>How often it changed while it lay on the graphics card among others that stay as they are.</summary>
    internal int Restlessness { get; set; }

    /// <summary>
    /// Stays as it is, as far as one can tell, and has nothing that others lack, so that it can be drawn in one go with them.
    /// </summary>
    internal bool IsStill
    {
        get
        {
            if (Restlessness > MostRestlessness || IsInWorldSpace)
            {
                return false;
            }
            if (_plainFor != BuildVersion)
            {
                (_plainFor, _isPlain) = (BuildVersion, IsPlain());
            }
            return _isPlain;
        }
    }

    /// <summary>Simplified versions of the mesh for larger distances.</summary>
    internal MeshDetail Detail => field ??= new MeshDetail(this);

    /// <summary>Goes up with each change; drawing and colliders copy the mesh anew when it does.</summary>
    public int Version { get; private set; }

    /// <summary>Goes up only when more than the vertices' own places and looks may have changed.</summary>
    internal int BuildVersion { get; private set; }

    /// <summary>Around all vertices at rest.</summary>
    public Bounds Bounds
    {
        get => _bounds ??= Measure();
        set => _bounds = value;
    }

    /// <summary>A box around the vertices that each bone moves, in the bone's own space; null for a bone that moves none.</summary>
    internal Bounds?[] BoneBoxes
    {
        get
        {
            if (_boneBoxes.Version != Version)
            {
                _boneBoxes = (Version, MeasureBones());
            }
            return _boneBoxes.Boxes;
        }
    }

    public Vector4[] GetTexCoords(int set) => WithRest(ref _texCoords[set]) ?? [];

    public void SetTexCoords(int set, Vector4[] values)
    {
        Arrive();
        _texCoords[set] = values;
        if (!_isArriving)
        {
            // The box around it stays as it is.
            BuildVersion += set == OutlineSet ? 0 : 1;
            Version++;
        }
    }

    /// <summary>Reads only the bounds now, and the rest at its first use. Without drawing it is hardly ever needed.</summary>
    internal void Postpone(Bounds bounds, Action<Mesh> read) => (_bounds, _rest) = (bounds, read);

    public void MarkChanged()
    {
        BuildVersion++;
        MarkMoved();
    }

    /// <summary>Marks a change of vertices only. This is cheaper for a mesh that moves in each frame.</summary>
    internal void MarkMoved()
    {
        Version++;
        _bounds = null;
        if (IsRelied && !IsRestless)
        {
            IsRestless = true;
            RendererSet.OnReshaped(this);
        }
    }

    /// <summary>Makes each vertex face where its triangles face on average, larger ones counting more.</summary>
    public void RecalculateNormals()
    {
        var normals = new Vector3[Vertices.Length];
        foreach (var part in Triangles)
        {
            for (var i = 0; i + 2 < part.Length; i += 3)
            {
                int a = part[i], b = part[i + 1], c = part[i + 2];
                var face = Vector3.Cross(Vertices[b] - Vertices[a], Vertices[c] - Vertices[a]);
                normals[a] += face;
                normals[b] += face;
                normals[c] += face;
            }
        }
        Normals = Array.ConvertAll(normals, normal => normal.Normalized);
    }

    public Mesh Copy()
    {
        var copy = new Mesh
        {
            Name = Name,
            Vertices = [.. Vertices],
            Normals = [.. Normals],
            Colors = [.. Colors],
            Weights = [.. Weights],
            Triangles = Array.ConvertAll(Triangles, part => (int[])part.Clone()),
            BlendShapes = BlendShapes,
            BindPoses = BindPoses,
        };
        for (var set = 0; set < TexCoordSets; set++)
        {
            copy._texCoords[set] = (Vector4[]?)_texCoords[set]?.Clone();
        }
        return copy;
    }

    /// <summary>Of all that its file can say of it. Other coordinates follow from that.</summary>
    internal int GetContentHash()
    {
        var hash = new HashCode();
        void Add<T>(T[]? list) where T : unmanaged => hash.AddBytes(MemoryMarshal.AsBytes<T>(list));
        Add(Vertices);
        Add(Normals);
        Add(Colors);
        Add(Weights);
        Array.ForEach(Triangles, Add);
        Add(_texCoords[0]);
        Add(_texCoords[1]);
        return hash.ToHashCode();
    }

    private void Change<T>(out T list, T value)
    {
        Arrive();
        list = value;
        if (!_isArriving)
        {
            MarkChanged();
        }
    }

    private T WithRest<T>(ref T list)
    {
        Arrive();
        return list;
    }

    // The threads that draw the mesh and that cast rays at it may ask for the rest at the same time.
    private void Arrive()
    {
        if (_rest is null)
        {
            return;
        }
        lock (_texCoords)
        {
            if (_rest is not { } read || _isArriving)
            {
                return;
            }
            _isArriving = true;
            try
            {
                read(this);
            }
            catch (Exception exception) when (exception is not OutOfMemoryException)
            {
                EngineLog.Error($"The mesh \"{Name}\" can't be read any more: {exception.Message}");
            }
            finally
            {
                (_rest, _isArriving) = (null, false);
            }
        }
    }

    // Its corners must fit into 16 bits. A vertex has room for two numbers as first coordinates, for the way outwards, and for either bones or second coordinates.
    private bool IsPlain()
        => Vertices.Length is > 0 and <= ushort.MaxValue && (GetTexCoords(1).Length == 0 || BindPoses.Length == 0) && GetTexCoords(2).Length == 0
            && Array.TrueForAll(GetTexCoords(0), static at => at is { Z: 0, W: 0 });

    private Bounds Measure()
    {
        if (Vertices.Length == 0)
        {
            return default;
        }
        Vector3 min = Vertices[0], max = min;
        foreach (var vertex in Vertices)
        {
            min = Vector3.Min(min, vertex);
            max = Vector3.Max(max, vertex);
        }
        return Bounds.FromCorners(min, max);
    }

    private Bounds?[] MeasureBones()
    {
        var boxes = new Bounds?[BindPoses.Length];
        for (var i = 0; i < Weights.Length; i++)
        {
            var weights = Weights[i];
            var (bone, most) = (weights.Bone0, weights.Weight0);
            (bone, most) = weights.Weight1 > most ? (weights.Bone1, weights.Weight1) : (bone, most);
            (bone, most) = weights.Weight2 > most ? (weights.Bone2, weights.Weight2) : (bone, most);
            bone = weights.Weight3 > most ? weights.Bone3 : bone;
            var place = BindPoses[bone].Point(Vertices[i]);
            var box = boxes[bone] ?? new Bounds(place, Vector3.Zero);
            box.Encapsulate(place);
            boxes[bone] = box;
        }
        return boxes;
    }
}
