/*
 * Builds a glTF scene from a sculpted file and returns it as the bytes of a .glb. Write creates a
 * root node, a material for each Look, the bones with their skin, and then one mesh node for each
 * level of detail, all sharing that skin. Mirroring has to agree in four places: vertices and
 * normals, the bones' offsets, the skin's bind matrices and the order of the corners in each
 * triangle. A change to only one of them would pull the model apart or turn it inside out.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Numbers;
using SharpGLTF.Schema2;

namespace Engine.Sculpting;

/// <summary>Writes sculpted models as .glb files that other tools can open. There x points the other way, so everything is mirrored.</summary>
internal static class GlbWriter
{
    public static byte[] Write(SculptFile file)
    {
        var model = ModelRoot.CreateModel();
        // Without a slash LastIndexOf gives -1, so the whole path becomes the name.
        var name = file.Path[(file.Path.LastIndexOf('/') + 1)..];
        var root = model.UseScene(name).CreateNode(name);
        var materials = Enum.GetValues<Look>().ToDictionary(static look => look, look => model.CreateMaterial(look.ToString()));
        var bones = AddBones(root, file);
        var skin = default(Skin);
        if (bones.Length > 0)
        {
            skin = model.CreateSkin(name);
            // A joint needs the inverse of its rest pose. Bones are only moved, never turned or
            // scaled, so the opposite shift is enough: a bone at (1, 2, 3) stands at (-1, 2, 3) in
            // the file and gets (1, -2, -3).
            skin.BindJoints([.. bones.Select((node, i) => (node, System.Numerics.Matrix4x4.CreateTranslation(-Mirror(file.Bones[i].Position))))]);
        }
        var detail = 0;
        // The 1 put in front makes the node "Clay"; the entries of Details follow as "Clay.1",
        // "Clay.2" and so on.
        foreach (var coarser in file.Details.Prepend(1))
        {
            var (mesh, looks) = SculptMesher.Make(file, coarser);
            var node = root.CreateNode(detail == 0 ? "Clay" : $"Clay.{detail}");
            node.Mesh = AddMesh(model, mesh, looks, materials, skin is not null);
            node.Skin = skin;
            detail++;
        }
        return [.. model.WriteGLB()];
    }

    private static Node[] AddBones(Node root, SculptFile file)
    {
        var nodes = new Dictionary<string, (Node Node, Vector3 Position)>();
        foreach (var bone in file.Bones)
        {
            // A bone without a parent hangs on the root at zero. Any other must follow its parent
            // in the list, or the export ends with a ContentException.
            var (parent, origin) = bone.Parent.Length == 0 ? (root, Vector3.Zero)
                : nodes.TryGetValue(bone.Parent, out var known) ? known
                : throw new Content.ContentException(file.Path, bone.Name, "parent", $"\"{bone.Parent}\" must come before it");
            var node = parent.CreateNode(bone.Name);
            var way = bone.Position - origin;
            // Positions in the file are absolute, but a node's are relative to its parent. With
            // the parent at (1, 2, 0) and the bone at (3, 5, 0), way is (2, 3, 0) and the node
            // gets (-2, 3, 0).
            node.LocalTransform = System.Numerics.Matrix4x4.CreateTranslation(-way.X, way.Y, way.Z);
            nodes[bone.Name] = (node, bone.Position);
        }
        // In the order of file.Bones, since Write pairs node i with bone i.
        return [.. file.Bones.Select(bone => nodes[bone.Name].Node)];
    }

    private static SharpGLTF.Schema2.Mesh AddMesh(ModelRoot model, Drawing.Mesh mesh, Look[] looks, Dictionary<Look, SharpGLTF.Schema2.Material> materials, bool isSkinned)
    {
        var written = model.CreateMesh(mesh.Name);
        // These accessors are shared by all parts of the mesh; each primitive adds only its own
        // indices and material. Alpha is a plain ratio, so 257 stretches 255 to 65535, while the
        // colours pass through ToLight.
        var attributes = new Dictionary<string, Accessor>
        {
            ["POSITION"] = Add(model, Array.ConvertAll(mesh.Vertices, Mirror), DimensionType.VEC3, EncodingType.FLOAT),
            ["NORMAL"] = Add(model, Array.ConvertAll(mesh.Normals, Mirror), DimensionType.VEC3, EncodingType.FLOAT),
            ["COLOR_0"] = Add(model, mesh.Colors.SelectMany(static c => (ushort[])[ToLight(c.R), ToLight(c.G), ToLight(c.B), (ushort)(c.A * 257)]).ToArray(),
                DimensionType.VEC4, EncodingType.UNSIGNED_SHORT, true),
        };
        if (isSkinned)
        {
            // Joint numbers are written as single bytes, so they have to lie between 0 and 255.
            attributes["JOINTS_0"] = Add(model, mesh.Weights.SelectMany(static w => (byte[])[(byte)w.Bone0, (byte)w.Bone1, (byte)w.Bone2, (byte)w.Bone3]).ToArray(),
                DimensionType.VEC4, EncodingType.UNSIGNED_BYTE);
            attributes["WEIGHTS_0"] = Add(model, Array.ConvertAll(mesh.Weights, static w => new Vector4(w.Weight0, w.Weight1, w.Weight2, w.Weight3)),
                DimensionType.VEC4, EncodingType.FLOAT);
        }
        for (var part = 0; part < mesh.Triangles.Length; part++)
        {
            var primitive = written.CreatePrimitive();
            foreach (var (attribute, accessor) in attributes)
            {
                primitive.SetVertexAccessor(attribute, accessor);
            }
            // Mirroring reverses the way triangles wind, so 0, 1, 2 becomes 0, 2, 1 to face
            // outwards again. The copy keeps the mesh's own array unchanged.
            var flipped = (int[])mesh.Triangles[part].Clone();
            for (var i = 0; i < flipped.Length; i += 3)
            {
                (flipped[i + 1], flipped[i + 2]) = (flipped[i + 2], flipped[i + 1]);
            }
            var indices = model.CreateAccessor();
            var bytes = MemoryMarshal.AsBytes<int>(flipped).ToArray();
            indices.SetIndexData(model.UseBufferView(bytes, 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER), 0, flipped.Length, IndexEncodingType.UNSIGNED_INT);
            primitive.SetIndexAccessor(indices);
            primitive.Material = materials[looks[part]];
        }
        return written;
    }

    private static Accessor Add<T>(ModelRoot model, T[] values, DimensionType dimension, EncodingType encoding, bool isRatio = false) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes<T>(values).ToArray();
        var parts = dimension == DimensionType.VEC3 ? 3 : 4;
        // Bytes for one vertex: 12 for three floats, 8 for four shorts, 4 for four bytes. The
        // count comes from the bytes because colours and joints arrive as flat arrays with four
        // values for each vertex, while the others have one struct for each.
        var size = encoding switch { EncodingType.FLOAT => 4, EncodingType.UNSIGNED_SHORT => 2, _ => 1 } * parts;
        var accessor = model.CreateAccessor();
        accessor.SetVertexData(model.UseBufferView(bytes, 0, null, 0, BufferMode.ARRAY_BUFFER), 0, bytes.Length / size, new SharpGLTF.Memory.AttributeFormat(dimension, encoding, isRatio));
        return accessor;
    }

    private static Vector3 Mirror(Vector3 v) => new(-v.X, v.Y, v.Z);

    private static ushort ToLight(byte part)
    {
        var c = part / 255f;
        // Decodes sRGB to linear light, as glTF expects of vertex colours, and spreads it over 16
        // bits. 10 is on the straight piece near black and gives 199; 11 and above take the power
        // curve, up to 65535 for 255.
        return (ushort)MathF.Round((c <= 0.04045f ? c / 12.92f : MathF.Pow((c + 0.055f) / 1.055f, 2.4f)) * ushort.MaxValue);
    }
}
