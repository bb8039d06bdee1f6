using System.Collections.Generic;
using System.Threading.Tasks;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace Engine.Land;

/// <summary>Makes the objects of a landscape: the walkable ground, the water and the plants.</summary>
public sealed class Terrain : GrowingComponent
{
    [Authored]
    public Landscape? Landscape { get; set; }

    /// <summary>Painted by the landscape.</summary>
    [Authored]
    public Material? Ground { get; set; }

    /// <summary>Null for land without a sea.</summary>
    [Authored]
    public Material? Water { get; set; }

    /// <summary>The height of the ground in the world, without asking colliders.</summary>
    public float HeightAt(Vector3 position)
    {
        var local = Transform.ToLocal(position);
        return Alive(Landscape) ? Transform.ToWorld(new Vector3(local.X, Landscape.HeightAt(new Vector2(local.X, local.Z)), local.Z)).Y : 0;
    }

    protected override IEnumerable<Task?> Grow()
    {
        if (!Alive(Landscape))
        {
            EngineLog.Warning("A terrain has no landscape.", this);
            yield break;
        }
        var land = Landscape;
        yield return land.Made;
        var ground = Alive(Ground) ? Ground.Copy() : null;
        if (Alive(ground) && Picture.Painter is not null)
        {
            land.Painting.PutOn(ground);
        }
        foreach (var mesh in land.Ground)
        {
            var chunk = AddChild("Ground", mesh, ground);
            chunk.Layer = Layers.NumberOf("Terrain");
            chunk.AddComponent<MeshCollider>().Mesh = mesh;
        }
        if (Alive(Water))
        {
            AddChild("Water", land.Water, Water).Layer = Layers.NumberOf("Water");
        }
        foreach (var (kind, spot) in land.Trees)
        {
            var plant = Instantiate(land.Plants[kind].Model!, Transform);
            plant.Transform.SetLocalPose(spot.Position, Quaternion.FromEuler(0, spot.Turn, 0));
            plant.Transform.LocalScale = Vector3.One * spot.Size;
            yield return null;
        }
        foreach (var patch in land.Patches)
        {
            AddPatch(patch, land.Plants[patch.Kind].Material);
        }
    }

    private void AddPatch(LandPatch patch, Material? material)
    {
        var plants = AddChild("Plants", patch.Mesh, material);
        plants.Transform.LocalPosition = patch.Position;
        // Left out where it is far away: some 73 metres through the usual lens, where all of it has shrunk to nothing.
        var group = plants.AddComponent<LodGroup>();
        group.Size = LandPlanter.Patch;
        group.Levels = [new LodLevel { ScreenHeight = 0.248f, Renderers = [plants.GetComponent<MeshRenderer>()!] }];
    }

    private SceneObject AddChild(string name, Mesh mesh, Material? material)
    {
        var child = new SceneObject(name, Transform);
        if (Alive(material))
        {
            var renderer = child.AddComponent<MeshRenderer>();
            renderer.Mesh = mesh;
            renderer.SharedMaterials.Add(material);
            renderer.CastsShadows = false;
        }
        return child;
    }
}
