using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;
using Engine.Objects;
using SharpGLTF.Schema2;

namespace Engine.Drawing;

/// <summary>
/// Makes templates, meshes and clips of glTF models. There x points the other way, so everything is mirrored. Nodes
/// named like another with ".1", ".2" … behind are its coarser levels of detail; materials go by their names.
/// </summary>
public sealed class GlbReader : AssetReader
{
    // How much of the picture's height a model must fill for each level of detail.
    private static readonly float[] s_detailHeights = [0.22f, 0.045f, 0.012f];

    public const string Ending = ".glb";

    public override string[] Endings => [Ending];

    public override bool HasKeys => false;

    public override Type[] Makes => [typeof(SceneObject), typeof(Mesh), typeof(AnimationClip)];

    /// <summary>A model brings all it needs.</summary>
    private static readonly Dictionary<string, ArraySegment<byte>> s_noFiles = [];

    public override object Read(AssetFile file, Type wanted)
    {
        ModelRoot model;
        try
        {
            model = file.Lend(Parse);
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            throw new ContentException(file.Path, null, null, $"this is no model: {exception.Message}", exception);
        }
        if (wanted == typeof(AnimationClip))
        {
            return model.LogicalAnimations.Count > 0 ? ReadClip(model.LogicalAnimations[0])
                : throw new ContentException(file.Path, null, null, "the model has no clip");
        }
        if (model.LogicalSkins.FirstOrDefault(static skin => skin.Joints.Count > Gl.ShaderText.MostBones) is { } large)
        {
            throw new ContentException(file.Path, null, null, $"the model has {large.Joints.Count} bones; no more than {Gl.ShaderText.MostBones} can be drawn");
        }
        var meshes = model.LogicalMeshes.Select(ReadMesh).ToArray();
        if (wanted == typeof(Mesh))
        {
            return meshes.Length > 0 ? meshes[0] : throw new ContentException(file.Path, null, null, "the model has no mesh");
        }
        foreach (var material in model.LogicalMaterials)
        {
            Resources.ReadAhead(PathOf(material), typeof(Material));
        }
        var name = file.Path[(file.Path.LastIndexOf('/') + 1)..];
        return new AssetPlan(() => Build(model, meshes, name));
    }

    // The library's own checks make more garbage than all the rest. What could do harm is looked at here.
    private static ModelRoot Parse(ArraySegment<byte> bytes)
    {
        var context = ReadContext.CreateFromDictionary(s_noFiles, checkExtensions: false);
        context.Validation = SharpGLTF.Validation.ValidationMode.Skip;
        return context.ReadBinarySchema2(new MemoryStream(bytes.Array!, bytes.Offset, bytes.Count, writable: false));
    }

    private static SceneObject Build(ModelRoot model, Mesh[] meshes, string name)
    {
        var top = model.DefaultScene.VisualChildren.ToArray();
        var root = new SceneObject(name, true, false);
        var objects = new Dictionary<Node, SceneObject>();
        // Most models have one node at the top, and it is the object itself.
        if (top.Length == 1)
        {
            objects[top[0]] = root;
            Place(root, top[0]);
            top = [.. top[0].VisualChildren];
        }
        foreach (var node in top)
        {
            AddNode(node, root, objects);
        }
        foreach (var (node, thing) in objects)
        {
            if (node.Mesh is not null)
            {
                AddRenderer(node, thing, meshes[node.Mesh.LogicalIndex], objects);
            }
        }
        AddDetails(root, objects.Values);
        return root;
    }

    private static void AddNode(Node node, SceneObject parent, Dictionary<Node, SceneObject> objects)
    {
        var thing = new SceneObject(node.Name ?? "Node", true, false);
        thing.Transform.AttachTo(parent.Transform, keepWorldPose: false);
        parent.Transform.ChildList.Add(thing.Transform);
        Place(thing, node);
        if (!objects.TryAdd(node, thing))
        {
            throw new FormatException($"\"{thing.Name}\" stands in two places");
        }
        foreach (var child in node.VisualChildren)
        {
            AddNode(child, thing, objects);
        }
    }

    private static void Place(SceneObject thing, Node node)
    {
        var pose = node.LocalTransform.GetDecomposed();
        thing.Transform.SetLocalPose(Mirror(pose.Translation), new Numbers.Quaternion(pose.Rotation.X, -pose.Rotation.Y, -pose.Rotation.Z, pose.Rotation.W));
        thing.Transform.LocalScale = pose.Scale;
    }

    private static void AddRenderer(Node node, SceneObject thing, Mesh mesh, Dictionary<Node, SceneObject> objects)
    {
        var renderer = (MeshRenderer)thing.Attach(node.Skin is null && mesh.BlendShapes.Count == 0 ? typeof(MeshRenderer) : typeof(SkinnedRenderer));
        renderer.Mesh = mesh;
        renderer.HasOutline = true;
        foreach (var primitive in node.Mesh.Primitives)
        {
            var material = Resources.Load<Material>(PathOf(primitive.Material)) ?? Resources.Load<Material>("Materials/Clay");
            if (Alive(material))
            {
                renderer.SharedMaterials.Add(material);
            }
        }
        if (renderer is SkinnedRenderer skinned && node.Skin is not null)
        {
            skinned.Bones = [.. node.Skin.Joints.Select(joint => objects[joint].Transform)];
            mesh.BindPoses = [.. node.Skin.InverseBindMatrices.Select(Mirror)];
        }
    }

    private static string PathOf(SharpGLTF.Schema2.Material? material) => "Materials/" + material?.Name;

    private static void AddDetails(SceneObject root, IEnumerable<SceneObject> objects)
    {
        var levels = new SortedDictionary<int, List<Renderer>>();
        foreach (var thing in objects)
        {
            if (thing.GetComponent<Renderer>() is { } renderer)
            {
                var dot = thing.Name.LastIndexOf('.');
                var level = dot > 0 && int.TryParse(thing.Name[(dot + 1)..], out var number) ? number : 0;
                levels.TryAdd(level, []);
                levels[level].Add(renderer);
            }
        }
        if (levels.Count < 2)
        {
            return;
        }
        var group = (LodGroup)root.Attach(typeof(LodGroup));
        group.Size = levels[0].Max(static renderer => ((MeshRenderer)renderer).Mesh!.Bounds.Size.Length);
        var numbers = levels.Keys.ToArray();
        for (var i = 0; i < numbers.Length; i++)
        {
            // A level that is left out is not missed: the one before it stays.
            var height = i == numbers.Length - 1 ? s_detailHeights.Length - 1 : Math.Min(numbers[i + 1], s_detailHeights.Length) - 1;
            group.Levels.Add(new LodLevel { Renderers = levels[numbers[i]], ScreenHeight = s_detailHeights[height] });
            foreach (var renderer in levels[numbers[i]])
            {
                // From afar a line around it would be a smear.
                renderer.HasOutline = numbers[i] < s_detailHeights.Length - 1;
            }
        }
    }

    private static Mesh ReadMesh(SharpGLTF.Schema2.Mesh source)
    {
        // Parts of one mesh may share their vertices.
        var starts = new Dictionary<Accessor, int>();
        var count = 0;
        foreach (var primitive in source.Primitives)
        {
            var positions = primitive.GetVertexAccessor("POSITION");
            if (starts.TryAdd(positions, count))
            {
                count += positions.Count;
            }
        }
        var mesh = new Mesh
        {
            Name = source.Name ?? "",
            Vertices = new Vector3[count],
            Normals = new Vector3[count],
            Colors = new Color32[count],
            Weights = source.LogicalParent.LogicalSkins.Count > 0 && source.Primitives.Any(static primitive => primitive.GetVertexAccessor("JOINTS_0") is not null) ? new BoneWeights[count] : [],
            Triangles = [.. source.Primitives.Select(primitive => ReadTriangles(primitive, starts[primitive.GetVertexAccessor("POSITION")]))],
        };
        foreach (var primitive in source.Primitives.DistinctBy(static primitive => primitive.GetVertexAccessor("POSITION")))
        {
            ReadVertices(primitive, mesh, starts[primitive.GetVertexAccessor("POSITION")]);
        }
        if (!Array.Exists(mesh.Weights, static w => w.Weight0 > 0))
        {
            mesh.Weights = [];
        }
        var places = default(Vector4[]);
        for (var set = 0; set < 4; set++)
        {
            var name = "TEXCOORD_" + set;
            if (source.Primitives.All(primitive => primitive.GetVertexAccessor(name) is null))
            {
                continue;
            }
            places ??= new Vector4[count];
            Spread(source, starts, primitive => primitive.GetVertexAccessor(name)?.AsVector2Array(), static p => new Vector4(p.X, 1 - p.Y), places);
            if (Array.Exists(places, static p => p.LengthSquared > 0))
            {
                mesh.SetTexCoords(set, places);
                places = null;
            }
        }
        mesh.BlendShapes = ReadShapes(source, starts, count);
        if (source.Primitives.Any(static primitive => primitive.GetVertexAccessor("NORMAL") is null))
        {
            mesh.RecalculateNormals();
        }
        // Measured here, where no frame waits for it.
        _ = mesh.Bounds;
        return mesh;
    }

    private static BlendShape[] ReadShapes(SharpGLTF.Schema2.Mesh source, Dictionary<Accessor, int> starts, int count)
    {
        // Where most tools write the names.
        var names = source.Extras?["targetNames"]?.AsArray();
        var shapes = new BlendShape[source.Primitives.Max(static primitive => primitive.MorphTargetsCount)];
        for (var i = 0; i < shapes.Length; i++)
        {
            Vector3[] Read(string what)
            {
                var moves = new Vector3[count];
                Spread(source, starts, primitive => i < primitive.MorphTargetsCount ? primitive.GetMorphTargetAccessors(i).GetValueOrDefault(what)?.AsVector3Array() : null, Mirror, moves);
                return moves;
            }
            shapes[i] = new BlendShape(i < names?.Count ? (string?)names[i] ?? "" : "", Read("POSITION"), Read("NORMAL"));
        }
        return shapes;
    }

    /// <summary>Brings what the parts say of their vertices to where those stand in the whole mesh.</summary>
    private static void Spread<TFrom, TTo>(SharpGLTF.Schema2.Mesh source, Dictionary<Accessor, int> starts, Func<MeshPrimitive, IReadOnlyList<TFrom>?> read, Func<TFrom, TTo> change, TTo[] into)
    {
        foreach (var primitive in source.Primitives)
        {
            var first = starts[primitive.GetVertexAccessor("POSITION")];
            var values = read(primitive);
            for (var i = 0; i < values?.Count; i++)
            {
                into[first + i] = change(values[i]);
            }
        }
    }

    private static int[] ReadTriangles(MeshPrimitive primitive, int first)
    {
        var count = primitive.GetVertexAccessor("POSITION").Count;
        var corners = new int[primitive.IndexAccessor?.Count ?? count];
        var at = 0;
        foreach (var (a, b, c) in primitive.GetTriangleIndices())
        {
            if ((uint)a >= count || (uint)b >= count || (uint)c >= count)
            {
                throw new FormatException("a triangle has a corner that isn't there");
            }
            if (at + 3 > corners.Length)
            {
                // Strips and fans name each corner once.
                Array.Resize(ref corners, corners.Length * 3);
            }
            (corners[at], corners[at + 1], corners[at + 2]) = (first + a, first + c, first + b);
            at += 3;
        }
        Array.Resize(ref corners, at);
        return corners;
    }

    private static void ReadVertices(MeshPrimitive primitive, Mesh mesh, int first)
    {
        var positions = primitive.GetVertexAccessor("POSITION").AsVector3Array();
        var facing = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
        var paint = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray(1);
        var joints = primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
        var pulls = primitive.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
        for (var i = 0; i < positions.Count; i++)
        {
            mesh.Vertices[first + i] = Mirror(positions[i]);
            mesh.Normals[first + i] = facing is null ? Vector3.Up : Mirror(facing[i]);
            var c = paint is null ? System.Numerics.Vector4.One : paint[i];
            mesh.Colors[first + i] = new Color(ToEye(c.X), ToEye(c.Y), ToEye(c.Z), c.W);
            if (mesh.Weights.Length > 0 && joints is not null && pulls is not null)
            {
                mesh.Weights[first + i] = new BoneWeights
                {
                    Bone0 = (int)joints[i].X, Weight0 = pulls[i].X,
                    Bone1 = (int)joints[i].Y, Weight1 = pulls[i].Y,
                    Bone2 = (int)joints[i].Z, Weight2 = pulls[i].Z,
                    Bone3 = (int)joints[i].W, Weight3 = pulls[i].W,
                };
            }
        }
    }

    private static AnimationClip ReadClip(Animation source)
    {
        var clip = new AnimationClip { Name = source.Name ?? "", Length = source.Duration, IsLooping = true, IsAbsolute = true };
        foreach (var group in source.Channels.GroupBy(static channel => channel.TargetNode))
        {
            if (group.Key is null)
            {
                continue;
            }
            var samples = Math.Max(2, (int)(source.Duration * 30) + 1);
            var track = new ClipTrack(group.Key.Name ?? "");
            for (var i = 0; i < samples; i++)
            {
                var time = source.Duration * i / (samples - 1);
                var pose = group.Key.GetLocalTransform(source, time).GetDecomposed();
                track.Moves.Add((time, Mirror(pose.Translation)));
                track.Rotations.Add((time, new Numbers.Quaternion(pose.Rotation.X, -pose.Rotation.Y, -pose.Rotation.Z, pose.Rotation.W)));
                track.Sizes.Add((time, pose.Scale));
            }
            clip.Tracks.Add(track);
        }
        return clip;
    }

    private static Vector3 Mirror(System.Numerics.Vector3 v) => new(-v.X, v.Y, v.Z);

    // Rows there are our columns; mirrored on both sides.
    private static Matrix Mirror(System.Numerics.Matrix4x4 m) => new()
    {
        Right = new Vector3(m.M11, -m.M12, -m.M13),
        Up = new Vector3(-m.M21, m.M22, m.M23),
        Forward = new Vector3(-m.M31, m.M32, m.M33),
        Position = new Vector3(-m.M41, m.M42, m.M43),
    };

    private static float ToEye(float c) => c <= 0.0031308f ? c * 12.92f : 1.055f * MathF.Pow(c, 1 / 2.4f) - 0.055f;
}
