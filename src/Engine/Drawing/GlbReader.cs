/*
 * Turns a glTF model into a mesh or into a plan that builds a tree of scene objects. Read borrows
 * the file's bytes, and everything needed later is taken from the JSON into a Model of plain
 * records, because the GlbFile is disposed before Build uses them. Build makes the objects first,
 * then their renderers, then the levels of detail. A mesh is read at once or, when the file tells
 * its box, postponed and read from newly lent bytes. Mirroring touches places, normals, turns,
 * bind poses and the order of triangle corners; these must change together.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// Makes templates, meshes and clips of glTF models. There x points the other way, so everything is mirrored. Nodes
/// named like another with ".1", ".2" … behind are its coarser levels of detail; materials go by their names.
/// </summary>
public sealed class GlbReader : AssetReader
{
    /// <summary>
    /// Stands for a missing mesh, skin or material, as 0 is the first of a list.
    /// </summary>
    private const int None = -1;

    // How much of the picture's height a model must fill for each level of detail.
    private static readonly float[] s_detailHeights = [0.22f, 0.045f, 0.012f];

    public const string Ending = ".glb";

    public override string[] Endings => [Ending];

    public override bool HasKeys => false;

    public override Type[] Makes => [typeof(SceneObject), typeof(Mesh)];

    /// <summary>
    /// Children, Mesh and Skin are indices into the model's lists, Mesh and Skin being None when
    /// missing. Position and Rotation are already mirrored.
    /// </summary>
    private sealed record Node(string Name, int[] Children, int Mesh, int Skin, Vector3 Position, Numbers.Quaternion Rotation, Vector3 Scale);

    /// <summary>
    /// BindPoses[i] belongs to Joints[i], and a joint is the index of a node. The bone numbers in
    /// vertex weights count along the same list.
    /// </summary>
    private sealed record Skin(int[] Joints, Matrix[] BindPoses);

    /// <summary>
    /// Nodes, Meshes and Skins keep the file's order, so its indices work here. Materials[m][p] is
    /// the path of the material for part p of mesh m. Nothing in it may look into the lent bytes or
    /// the JSON, since Build reads it after both are given back.
    /// </summary>
    private sealed record Model(string Name, int[] Top, Node[] Nodes, Mesh[] Meshes, string[][] Materials, Skin[] Skins);

    public override object Read(AssetFile file, Type wanted)
    {
        try
        {
            // Failures below become a ContentException with the path, so GlbFile can throw half a
            // sentence: "this is no model: it doesn't begin like one". Those that are
            // ContentExceptions already pass unchanged.
            return file.Lend(bytes => Read(file, wanted, bytes));
        }
        catch (Exception exception) when (exception is not (OutOfMemoryException or ContentException))
        {
            throw new ContentException(file.Path, null, null, $"this is no model: {exception.Message}", exception);
        }
    }

    private static object Read(AssetFile file, Type wanted, ArraySegment<byte> bytes)
    {
        // Disposed on return, so the queries below must be carried out here, into arrays; a lazy
        // one would read the JSON too late.
        using var glb = new GlbFile(bytes);
        var skins = GlbFile.All(glb.Root, "skins").Select(skin => ReadSkin(glb, skin)).ToArray();
        if (Array.Find(skins, static skin => skin.Joints.Length > Gl.ShaderText.MostBones) is { } large)
        {
            throw new ContentException(file.Path, null, null, $"the model has {large.Joints.Length} bones; no more than {Gl.ShaderText.MostBones} can be drawn");
        }
        var written = GlbFile.All(glb.Root, "meshes");
        if (wanted == typeof(Mesh))
        {
            // Gives the first mesh and no bind poses, as no node is looked at. Weights are still
            // read if the file has a skin.
            return written.Length > 0 ? MakeMesh(file, glb, 0, null, skins.Length > 0) : throw new ContentException(file.Path, null, null, "the model has no mesh");
        }
        var materials = GlbFile.All(glb.Root, "materials").Select(static material => "Materials/" + GlbFile.TextOf(material, "name")).ToArray();
        // The same paths that AddRenderer loads, asked for before Build needs them.
        foreach (var material in materials)
        {
            Resources.ReadAhead(material, typeof(Material));
        }
        var scenes = GlbFile.All(glb.Root, "scenes");
        Node[] nodes = [.. GlbFile.All(glb.Root, "nodes").Select(ReadNode)];
        // Without scenes there are no top nodes and the root stays empty; otherwise the file's
        // chosen scene counts, or the first. A mesh takes the skin of the first node that has
        // both. A part without a material gets an empty path, so the lists stay in step with the
        // parts.
        var model = new Model(
            file.Path[(file.Path.LastIndexOf('/') + 1)..],
            scenes.Length == 0 ? [] : Places(scenes[GlbFile.NumberOf(glb.Root, "scene")], "nodes"),
            nodes,
            [.. written.Select((_, i) => MakeMesh(file, glb, i, Array.Find(nodes, node => node.Mesh == i && node.Skin != None) is { } worn ? skins[worn.Skin] : null, skins.Length > 0))],
            [.. written.Select(mesh => PartsOf(mesh).Select(part => GlbFile.NumberOf(part, "material", None) is >= 0 and var index ? materials[index] : "").ToArray())],
            skins);
        return new AssetPlan(() => Build(model));
    }

    private static SceneObject Build(Model model)
    {
        var top = model.Top;
        var root = new SceneObject(model.Name, true, false);
        var objects = new Dictionary<int, SceneObject>();
        // Most models have one node at the top, and it is the object itself.
        if (top.Length == 1)
        {
            // Entered under its index like the others, so that joints and renderers find it. It
            // keeps the model's name, not the node's, and the node's children hang directly below
            // it.
            objects[top[0]] = root;
            Place(root, model.Nodes[top[0]]);
            top = model.Nodes[top[0]].Children;
        }
        foreach (var node in top)
        {
            AddNode(model, node, root, objects);
        }
        // Comes after all nodes are made: a joint may stand later in the tree than the mesh it
        // moves, and AddRenderer looks it up in objects.
        foreach (var (node, thing) in objects)
        {
            if (model.Nodes[node].Mesh != None)
            {
                AddRenderer(model, model.Nodes[node], thing, objects);
            }
        }
        AddDetails(root, objects.Values);
        return root;
    }

    private static void AddNode(Model model, int index, SceneObject parent, Dictionary<int, SceneObject> objects)
    {
        var node = model.Nodes[index];
        var thing = new SceneObject(node.Name, true, false);
        thing.Transform.AttachTo(parent.Transform, keepWorldPose: false);
        parent.Transform.ChildList.Add(thing.Transform);
        Place(thing, node);
        // An index met a second time throws, before its children are visited. This also ends
        // circles: if 3 has child 5 and 5 has child 3, the second visit to 3 stops it.
        if (!objects.TryAdd(index, thing))
        {
            throw new FormatException($"\"{thing.Name}\" stands in two places");
        }
        foreach (var child in node.Children)
        {
            AddNode(model, child, thing, objects);
        }
    }

    private static void Place(SceneObject thing, Node node)
    {
        thing.Transform.SetLocalPose(node.Position, node.Rotation);
        thing.Transform.LocalScale = node.Scale;
    }

    private static void AddRenderer(Model model, Node node, SceneObject thing, Dictionary<int, SceneObject> objects)
    {
        var mesh = model.Meshes[node.Mesh];
        // Blend shapes need the skinned kind even without bones. The cast holds for both, as the
        // code treats a SkinnedRenderer as a MeshRenderer.
        var renderer = (MeshRenderer)thing.Attach(node.Skin == None && mesh.BlendShapes.Count == 0 ? typeof(MeshRenderer) : typeof(SkinnedRenderer));
        renderer.Mesh = mesh;
        renderer.HasOutline = true;
        // Follows the order of the mesh's parts, as mesh.Triangles does. A name that loads nothing
        // falls back to Clay.
        foreach (var name in model.Materials[node.Mesh])
        {
            var material = Resources.Load<Material>(name) ?? Resources.Load<Material>("Materials/Clay");
            if (Alive(material))
            {
                renderer.SharedMaterials.Add(material);
            }
        }
        if (renderer is SkinnedRenderer skinned && node.Skin != None)
        {
            // The order must stay that of Joints, because vertex weights and bind poses count by
            // it. A joint that isn't below the scene's top nodes has no object, and the lookup
            // throws.
            skinned.Bones = [.. model.Skins[node.Skin].Joints.Select(joint => objects[joint].Transform)];
            // MakeMesh has mostly set these poses already, and then nothing is assigned; it is for
            // a node that wears another skin than the first.
            if (mesh.BindPoses != model.Skins[node.Skin].BindPoses)
            {
                mesh.BindPoses = model.Skins[node.Skin].BindPoses;
            }
        }
    }

    private static void AddDetails(SceneObject root, IEnumerable<SceneObject> objects)
    {
        // Sorted, because the height of a level is worked out from the number of the next one.
        var levels = new SortedDictionary<int, List<Renderer>>();
        foreach (var thing in objects)
        {
            if (thing.GetComponent<Renderer>() is { } renderer)
            {
                // "Tree.2" is level 2; "Tree", "Tree.old" and a name that starts with its dot are
                // level 0.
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
        // The largest mesh of the finest level stands for the size of the whole.
        group.Size = levels[0].Max(static renderer => ((MeshRenderer)renderer).Mesh!.Bounds.Size.Length);
        var numbers = levels.Keys.ToArray();
        for (var i = 0; i < numbers.Length; i++)
        {
            // A level that is left out is not missed: the one before it stays.
            var height = i == numbers.Length - 1 ? s_detailHeights.Length - 1 : Math.Min(numbers[i + 1], s_detailHeights.Length) - 1;
            // Each level holds until the next one's number takes over. Levels 0, 1 and 2 get 0.22,
            // 0.045 and 0.012; with just 0 and 2, level 0 reaches down to 0.045. The last one gets
            // the smallest height, and numbers above 3 count as 3, to stay within the list.
            group.Levels.Add(new LodLevel { Renderers = levels[numbers[i]], ScreenHeight = s_detailHeights[height] });
            // Levels 0 and 1 keep the outline that AddRenderer gave them; from 2 on it is taken
            // away. So this must run after the renderers are made.
            foreach (var renderer in levels[numbers[i]])
            {
                // From afar a line around it would be a smear.
                renderer.HasOutline = numbers[i] < s_detailHeights.Length - 1;
            }
        }
    }

    private static JsonElement[] PartsOf(JsonElement mesh) => GlbFile.All(mesh, "primitives");

    private static int[] Places(JsonElement of, string name) => [.. GlbFile.All(of, name).Select(static place => place.GetInt32())];

    private static Node ReadNode(JsonElement node)
    {
        var (position, rotation, scale) = (new System.Numerics.Vector3(), System.Numerics.Quaternion.Identity, System.Numerics.Vector3.One);
        if (Floats("matrix", 16) is { } m)
        {
            // The file writes matrices column by column for vectors on the right, System.Numerics
            // row by row for vectors on the left. The two cancel out, so the numbers go in as they
            // come and the place sits in m[12] to m[14].
            System.Numerics.Matrix4x4.Decompose(new(m[0], m[1], m[2], m[3], m[4], m[5], m[6], m[7], m[8], m[9], m[10], m[11], m[12], m[13], m[14], m[15]), out scale, out rotation, out position);
        }
        // A value given by itself wins over the one from the matrix; what neither gives stays at
        // no move, no turn and size 1.
        position = Floats("translation", 3) is { } way ? new(way) : position;
        rotation = Floats("rotation", 4) is { } turn ? new(turn[0], turn[1], turn[2], turn[3]) : rotation;
        scale = Floats("scale", 3) is { } size ? new(size) : scale;
        // The scale isn't mirrored: it stretches along the axes, which is the same on both sides.
        return new Node(GlbFile.TextOf(node, "name") ?? "Node", Places(node, "children"), GlbFile.NumberOf(node, "mesh", None), GlbFile.NumberOf(node, "skin", None),
            Mirror(position), Mirror(rotation), scale);

        // Missing or empty gives null, so the caller keeps what it has; a wrong count, such as a
        // rotation of three numbers, throws.
        float[]? Floats(string name, int count)
            => GlbFile.All(node, name) is { Length: > 0 } all ? all.Length == count ? Array.ConvertAll(all, static number => number.GetSingle()) : throw new FormatException($"a node's {name} has {all.Length} numbers") : null;
    }

    private static Skin ReadSkin(GlbFile glb, JsonElement skin)
    {
        var joints = Places(skin, "joints");
        var poses = glb.Find(skin, "inverseBindMatrices");
        // Without poses every joint gets the identity. Mirror turns the sign of numbers that mix x
        // with another axis; the first, x to x, would turn twice and so stays.
        return new Skin(joints, [.. joints.Select((_, i) => poses is { } known ? Mirror(known, i) : Matrix.Identity)]);
    }

    /// <param name="skin">The skin of the first node that uses the mesh, or null.</param>
    private static Mesh MakeMesh(AssetFile file, GlbFile glb, int index, Skin? skin, bool hasBones)
    {
        var source = GlbFile.All(glb.Root, "meshes")[index];
        var mesh = new Mesh { Name = GlbFile.TextOf(source, "name") ?? "" };
        if (skin is not null)
        {
            mesh.BindPoses = skin.BindPoses;
        }
        // Postponing needs a box, since the size must be known before the vertices are. Name and
        // bind poses are set above because ReadMesh doesn't set them.
        if (Picture.Painter is null && !ContentProblems.TellsAll && FindBox(glb, source) is { } box)
        {
            mesh.Postpone(box, later => file.Lend(bytes =>
            {
                // The first GlbFile is disposed by the time this runs, so the file is lent and
                // parsed again and the mesh found by its index. Capturing glb or source here would
                // fail.
                using var again = new GlbFile(bytes);
                return ReadMesh(again, GlbFile.All(again.Root, "meshes")[index], later, hasBones);
            }));
            return mesh;
        }
        ReadMesh(glb, source, mesh, hasBones);
        // Measured here, where no frame waits for it.
        _ = mesh.Bounds;
        return mesh;
    }

    // As the file says it; null when it doesn't, or when there is more to know of the mesh.
    private static Bounds? FindBox(GlbFile glb, JsonElement source)
    {
        // Starts inside out, so the first part replaces both ends. Mirroring swaps the ends of x:
        // 1 to 3 in the file becomes -3 to -1.
        var (min, max) = (Vector3.One * float.PositiveInfinity, Vector3.One * float.NegativeInfinity);
        foreach (var part in PartsOf(source))
        {
            // Parts with targets give null, so meshes with blend shapes are read at once and
            // AddRenderer can see the shapes.
            if (part.TryGetProperty("targets", out _) || glb.FindEnds(part.GetProperty("attributes").GetProperty("POSITION").GetInt32()) is not var (least, most))
            {
                return null;
            }
            (min, max) = (Vector3.Min(min, new Vector3(-most.X, least.Y, least.Z)), Vector3.Max(max, new Vector3(-least.X, most.Y, most.Z)));
        }
        // Without parts the box is still inside out, and null is given instead.
        return min.X <= max.X ? Bounds.FromCorners(min, max) : null;
    }

    private static Mesh ReadMesh(GlbFile glb, JsonElement source, Mesh mesh, bool hasBones)
    {
        var parts = PartsOf(source);
        var corners = Array.ConvertAll(parts, static part => part.GetProperty("attributes"));
        // Parts of one mesh may share their vertices.
        var starts = new Dictionary<int, int>();
        var firsts = new int[parts.Length];
        var count = 0;
        for (var i = 0; i < parts.Length; i++)
        {
            var positions = corners[i].GetProperty("POSITION").GetInt32();
            // Parts share vertices when they name the same POSITION accessor. If three parts name
            // accessors 0, 0 and 4, with 10 and 6 vertices, firsts is 0, 0, 10 and count ends at
            // 16.
            if (starts.TryAdd(positions, count))
            {
                count += glb.Read(positions).Count;
            }
            firsts[i] = starts[positions];
        }
        (mesh.Vertices, mesh.Normals, mesh.Colors) = (new Vector3[count], new Vector3[count], new Color32[count]);
        // Empty means that nothing pulls at the mesh, and ReadVertices then skips weights. If one
        // part has joints, the vertices of the others get entries too.
        mesh.Weights = hasBones && Array.Exists(corners, static part => part.TryGetProperty("JOINTS_0", out _)) ? new BoneWeights[count] : [];
        mesh.Triangles = [.. parts.Select((part, i) => ReadTriangles(glb, part, firsts[i]))];
        for (var i = 0; i < parts.Length; i++)
        {
            // Vertices that are shared are read once, with the attributes of the first part that
            // uses them.
            if (Array.IndexOf(firsts, firsts[i]) == i)
            {
                ReadVertices(glb, corners[i], mesh, firsts[i]);
            }
        }
        if (!Array.Exists(mesh.Weights, static w => w.Weight0 > 0))
        {
            mesh.Weights = [];
        }
        var places = default(Vector4[]);
        for (var set = 0; set < 4; set++)
        {
            var name = "TEXCOORD_" + set;
            if (!Array.Exists(corners, part => part.TryGetProperty(name, out _)))
            {
                continue;
            }
            places ??= new Vector4[count];
            // The second coordinate runs the other way here: 0.25 becomes 0.75.
            Spread(glb, corners, firsts, name, static p => new Vector4(p.X, 1 - p.Y), places);
            if (Array.Exists(places, static p => p.LengthSquared > 0))
            {
                // The mesh now has this array, so the next set needs a new one. A set with nothing
                // but zeros isn't handed over, and its array serves again.
                mesh.SetTexCoords(set, places);
                places = null;
            }
        }
        mesh.BlendShapes = ReadShapes(glb, source, parts, firsts, count);
        // One part without normals is enough to work them out for the whole mesh. Needs the
        // vertices and triangles filled in above.
        if (Array.Exists(corners, static part => !part.TryGetProperty("NORMAL", out _)))
        {
            mesh.RecalculateNormals();
        }
        return Lasting.Watch(mesh);
    }

    private static BlendShape[] ReadShapes(GlbFile glb, JsonElement source, JsonElement[] parts, int[] firsts, int count)
    {
        // Most tools write the names here.
        var names = source.TryGetProperty("extras", out var extras) && extras.ValueKind == JsonValueKind.Object ? GlbFile.All(extras, "targetNames") : [];
        var targets = Array.ConvertAll(parts, static part => GlbFile.All(part, "targets"));
        // As many shapes as the part with the most targets has.
        var shapes = new BlendShape[targets.Max(static all => all.Length)];
        for (var i = 0; i < shapes.Length; i++)
        {
            Vector3[] Read(string what)
            {
                var moves = new Vector3[count];
                // A part with fewer targets puts in an empty element, which Spread skips, so its
                // vertices don't move in that shape. Missing normals likewise leave zeros.
                Spread(glb, Array.ConvertAll(targets, all => i < all.Length ? all[i] : default), firsts, what, static v => Mirror(v), moves);
                return moves;
            }
            shapes[i] = new BlendShape(i < names.Length ? names[i].GetString() ?? "" : "", Read("POSITION"), Read("NORMAL"));
        }
        return shapes;
    }

    /// <summary>Copies the values of each part's vertices to their places in the whole mesh.</summary>
    private static void Spread<T>(GlbFile glb, JsonElement[] parts, int[] firsts, string name, Func<Vector4, T> change, T[] into)
    {
        for (var part = 0; part < parts.Length; part++)
        {
            // A part without these values leaves its places in the array as they were.
            if (parts[part].ValueKind != JsonValueKind.Object || glb.Find(parts[part], name) is not { } values)
            {
                continue;
            }
            for (var i = 0; i < values.Count; i++)
            {
                into[firsts[part] + i] = change(values[i]);
            }
        }
    }

    private static int[] ReadTriangles(GlbFile glb, JsonElement part, int first)
    {
        const int Single = 4;
        const int Strip = 5;
        const int Fan = 6;
        var count = glb.Read(part.GetProperty("attributes").GetProperty("POSITION").GetInt32()).Count;
        var indices = glb.Find(part, "indices");
        // Without indices the vertices are used in the order they stand in.
        var named = indices?.Count ?? count;
        // Points and lines give an empty list rather than none, so that Triangles keeps one entry
        // for each part. Leftover corners are dropped: 7 of them make 2 single triangles, while a
        // strip of 5 makes 3.
        var mode = GlbFile.NumberOf(part, "mode", Single);
        // In strips and fans each corner after the first two makes one.
        var corners = new int[3 * (mode switch { Single => named / 3, Strip or Fan => Math.Max(0, named - 2), _ => 0 })];
        for (var i = 0; i < corners.Length / 3; i++)
        {
            // Every second triangle of a strip runs the other way round, so its first two corners
            // are swapped. Below, b and c change places because mirroring turns each triangle
            // over. A strip of corners 0 to 3 is (0, 1, 2) and (2, 1, 3), and is written as 0, 2,
            // 1 and 2, 3, 1.
            var (a, b, c) = mode switch
            {
                Single => (i * 3, i * 3 + 1, i * 3 + 2),
                Fan => (0, i + 1, i + 2),
                _ => i % 2 == 0 ? (i, i + 1, i + 2) : (i + 1, i, i + 2),
            };
            (corners[i * 3], corners[i * 3 + 1], corners[i * 3 + 2]) = (first + CornerAt(a), first + CornerAt(c), first + CornerAt(b));
        }
        return corners;

        int CornerAt(int place)
        {
            var corner = indices is { } known ? known.IndexAt(place) : (uint)place;
            // Checked against the part's own count before first is added; otherwise corner 10 of a
            // part with 10 vertices would point at a vertex of the next part. Comparing before the
            // cast also catches numbers too large for an int.
            return corner < count ? (int)corner : throw new FormatException("a triangle has a corner that isn't there");
        }
    }

    private static void ReadVertices(GlbFile glb, JsonElement part, Mesh mesh, int first)
    {
        var positions = glb.Read(part.GetProperty("POSITION").GetInt32());
        var (facing, paint) = (glb.Find(part, "NORMAL"), glb.Find(part, "COLOR_0"));
        var (joints, pulls) = (glb.Find(part, "JOINTS_0"), glb.Find(part, "WEIGHTS_0"));
        var (places, directions, painted, pulled) = (mesh.Vertices, mesh.Normals, mesh.Colors, mesh.Weights);
        // Neighbours mostly have the same colour.
        var (paintBefore, color) = (Vector4.One, (Color32)Color.White);
        for (var i = 0; i < positions.Count; i++)
        {
            places[first + i] = Mirror(positions[i]);
            // Up is a filler: ReadMesh works out all normals anew when a part has none.
            directions[first + i] = facing is { } normals ? Mirror(normals[i]) : Vector3.Up;
            // The curve in ToEye is costly, so it is worked out when the colour changes. The
            // starting pair fits together, as 1 stays 1 on the curve, and vertices without colours
            // come out white.
            if (paint is { } colors && colors[i] is var c && c != paintBefore)
            {
                (paintBefore, color) = (c, new Color(ToEye(c.X), ToEye(c.Y), ToEye(c.Z), c.W));
            }
            painted[first + i] = color;
            if (pulled.Length > 0 && joints is { } bones && pulls is { } weights)
            {
                var (bone, weight) = (bones[i], weights[i]);
                // Bone numbers come through as floats and are cast back; they count along the
                // skin's joints, not the file's nodes.
                pulled[first + i] = new BoneWeights
                {
                    Bone0 = (int)bone.X, Weight0 = weight.X,
                    Bone1 = (int)bone.Y, Weight1 = weight.Y,
                    Bone2 = (int)bone.Z, Weight2 = weight.Z,
                    Bone3 = (int)bone.W, Weight3 = weight.W,
                };
            }
        }
    }

    private static Vector3 Mirror(System.Numerics.Vector3 v) => new(-v.X, v.Y, v.Z);

    private static Vector3 Mirror(Vector4 v) => new(-v.X, v.Y, v.Z);

    /// <summary>
    /// A turn about x looks the same in the mirror, while those about y and z run backwards: 90
    /// degrees about y becomes -90.
    /// </summary>
    private static Numbers.Quaternion Mirror(System.Numerics.Quaternion turn) => new(turn.X, -turn.Y, -turn.Z, turn.W);

    // Columns follow each other there; mirrored on both sides.
    private static Matrix Mirror(GlbFile.Rows m, int i) => new()
    {
        Right = new Vector3(m[i, 0], -m[i, 1], -m[i, 2]),
        Up = new Vector3(-m[i, 4], m[i, 5], m[i, 6]),
        Forward = new Vector3(-m[i, 8], m[i, 9], m[i, 10]),
        Position = new Vector3(-m[i, 12], m[i, 13], m[i, 14]),
    };

    /// <summary>
    /// The sRGB curve, from linear light to stored colour: straight near black, a power above. 0.5
    /// becomes about 0.735. Alpha is no light, so the caller leaves it out.
    /// </summary>
    private static float ToEye(float c) => c <= 0.0031308f ? c * 12.92f : 1.055f * MathF.Pow(c, 1 / 2.4f) - 0.055f;
}
