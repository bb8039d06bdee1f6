/*
 * Builds small glTF models in memory, stores them as Face.glb below ContentRoot and checks what
 * Resources.Load makes of them as a mesh or a scene object. A test calls Write first, with a
 * number of bones and perhaps triangle indices, and loads "Face" afterwards. The field _smiles has
 * to be set before Write, which reads it to decide whether the model gets a blend shape. Models
 * that cannot be used are expected to load as null and to leave a text in Complaints.
 */
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using SharpGLTF.Schema2;
using Mesh = Engine.Drawing.Mesh;

namespace Engine.Tests.Drawing;

public sealed class ModelTests : EngineTest
{
    private bool _smiles = true;

    [Fact]
    public void A_model_of_another_tool_brings_its_shapes_and_all_its_coordinates()
    {
        Write(0);
        var mesh = Resources.Load<Mesh>("Face")!;
        // Write puts the third corner at Right, but Left is expected: loading mirrors x, since
        // glTF is right-handed. The blend shape's moves are mirrored in the same way.
        Assert.Equal([Vector3.Zero, Vector3.Up, Vector3.Left], mesh.Vertices);
        // The file has no normals, so they are computed from the triangle.
        Assert.All(mesh.Normals, static normal => Assert.Equal(Vector3.Back, normal));
        // The second coordinate is counted from the other end: 0.75 in the model becomes 1 - 0.75
        // = 0.25.
        Assert.Equal(new Vector4(0.25f, 0.25f), mesh.GetTexCoords(1)[2]);
        Assert.Empty(mesh.GetTexCoords(0));

        var face = Instantiate(Resources.Load<SceneObject>("Face")!).GetComponentInChildren<SkinnedRenderer>()!;
        Assert.Equal(0, face.BlendShapeIndex("Smile"));
        Assert.Equal([Vector3.Zero, Vector3.Zero, Vector3.Left], face.Mesh!.BlendShapes[0].Moves);
    }

    [Fact]
    public void Where_nobody_draws_the_box_around_a_mesh_is_known_before_its_corners_are_read()
    {
        _smiles = false;
        Write(0);
        var mesh = Resources.Load<Mesh>("Face")!;
        // Both are taken before Vertices is touched, otherwise the box could come from corners
        // already read.
        var (box, version) = (mesh.Bounds, mesh.Version);
        Assert.Equal(Vector3.Left, mesh.Vertices[2]);
        // The painter needn't upload the mesh again.
        Assert.Equal(version, mesh.Version);
        mesh.MarkChanged();
        Assert.Equal(mesh.Bounds, box);
    }

    [Fact]
    public void A_skeleton_that_cannot_be_drawn_is_told()
    {
        Write(61);
        Assert.Null(Resources.Load<Mesh>("Face"));
        Assert.Contains(Complaints, static text => text.Contains("61 bones"));
    }

    [Fact]
    public void A_triangle_without_its_corner_is_told()
    {
        // The model has three places, so index 3 is one past the last, which is 2.
        Write(0, 0, 1, 3);
        Assert.Null(Resources.Load<Mesh>("Face"));
        Assert.Contains(Complaints, static text => text.Contains("a corner that isn't there"));
    }

    private void Write(int bones, params int[] corners)
    {
        var model = ModelRoot.CreateModel();
        var root = model.UseScene("Face").CreateNode("Face");
        root.Mesh = model.CreateMesh("Face");
        root.Mesh.Extras = System.Text.Json.Nodes.JsonNode.Parse("""{ "targetNames": ["Smile"] }""");
        var part = root.Mesh.CreatePrimitive();
        part.SetVertexAccessor("POSITION", Add<Vector3>(DimensionType.VEC3, default, Vector3.Up, Vector3.Right));
        part.SetVertexAccessor("TEXCOORD_1", Add<Vector2>(DimensionType.VEC2, new(0, 1), new(0, 1), new(0.25f, 0.75f)));
        if (_smiles)
        {
            part.SetMorphTargetAccessors(0, new System.Collections.Generic.Dictionary<string, Accessor> { ["POSITION"] = Add<Vector3>(DimensionType.VEC3, default, default, Vector3.Right) });
        }
        if (corners.Length > 0)
        {
            var accessor = model.CreateAccessor();
            accessor.SetIndexData(model.UseBufferView(MemoryMarshal.AsBytes<int>(corners).ToArray()), 0, corners.Length, IndexEncodingType.UNSIGNED_INT);
            part.SetIndexAccessor(accessor);
        }
        if (bones > 0)
        {
            model.CreateSkin("Bones").BindJoints([.. Enumerable.Range(0, bones).Select(i => (root.CreateNode($"Bone{i}"), System.Numerics.Matrix4x4.Identity))]);
        }
        // Validation is skipped so that the writer lets a model with a wrong index through; the
        // loader is the one that has to notice it.
        File.WriteAllBytes(Path.Combine(ContentRoot, "Face.glb"), [.. model.WriteGLB(new WriteSettings { Validation = SharpGLTF.Validation.ValidationMode.Skip })]);
        ContentFiles.Forget();

        Accessor Add<T>(DimensionType size, params T[] values) where T : unmanaged
        {
            var accessor = model.CreateAccessor();
            accessor.SetVertexData(model.UseBufferView(MemoryMarshal.AsBytes<T>(values).ToArray()), 0, values.Length, new SharpGLTF.Memory.AttributeFormat(size));
            return accessor;
        }
    }
}
