/*
 * Compares drawing the town from a chosen view with drawing the same triangles joined into few
 * meshes. Start brings the town up, sets the camera and turns off what the view does not show.
 * StartOneMesh builds on that: it groups the parts by how they are drawn, joins each group with
 * Join and turns the originals off. After the setup no frame of the game runs, only Picture.Draw,
 * so the scene stays as the setup left it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Gl;
using Engine.Numbers;
using Engine.Objects;
using Play;

namespace Benchmarks.Drawing;

/// <summary>
/// A picture of the town from several places, and the same triangles with the same materials and passes as a single mesh
/// each. The town should cost at most 1.3 times as much. How much there is to draw is told at the end of each run.
/// </summary>
[SimpleJob(launchCount: 1, warmupCount: 4, iterationCount: 25)]
[MemoryDiagnoser, MinColumn]
public class PictureBenchmark : EngineBenchmark
{
    private static readonly Dictionary<string, (Vector3 Place, Vector3 Turn)> s_views = new()
    {
        ["Square"] = (new Vector3(3, 5.4f, -20), new Vector3(9, 0)),
        ["Shore"] = (new Vector3(-24, 5, -8), new Vector3(10, 60)),
        ["Street"] = (new Vector3(30, 5, -8), new Vector3(10, 70)),
        ["Lighthouse"] = (new Vector3(-9, 11, 16), new Vector3(18, 145)),
        ["Sky"] = (new Vector3(5, 45, -50), new Vector3(38, 0)),
    };

    /// <summary>
    /// The benchmark library sets this before the setup runs, once for each key of s_views; a new
    /// view needs only an entry there.
    /// </summary>
    [ParamsSource(nameof(Views))]
    public string View { get; set; } = "Square";

    public static IEnumerable<string> Views => s_views.Keys;

    [GlobalSetup(Target = nameof(DrawTown))]
    public void Start()
    {
        App.Start(new AppOptions
        {
            ContentRoot = ProjectContent.Folder,
            UserFolder = Folder,
            Assemblies = ZARQ.GameAssemblies.All,
            Scenes = ["Initialization"],
            StartScene = "Town",
            IsOffscreen = true,
            HasFixedClock = true,
            Width = 1280,
            Height = 720,
        });
        // The areas arrive one after the other.
        for (var i = 0; i < 600; i++)
        {
            // Ten seconds of the game's time, 600 frames of a sixtieth each.
            App.RunFrame(1 / 60f);
        }
        // Only after the last frame, so that nothing in the game moves the camera away again.
        var (place, turn) = s_views[View];
        Picture.MainCamera!.Transform.SetPose(place, Quaternion.FromEuler(turn));
        // Drawn from the new place before the loop below asks which renderers are visible there.
        Picture.Draw();
        Console.WriteLine($"// {View}: {GlPainter.DrawCalls} draw calls, {GlPainter.Triangles} triangles");
        // Only what is in the picture can be compared.
        foreach (var renderer in Renderer.All.Where(static renderer => renderer is MeshRenderer && (!renderer.IsVisible || renderer.IsHiddenByDetail)).ToArray())
        {
            // ToArray has fixed the list before the first one is turned off, so that the loop does
            // not depend on what Renderer.All yields meanwhile.
            renderer.ComponentEnabled = false;
        }
        // Brings the counters to what is left; StartOneMesh reads its number of triangles from
        // them.
        Picture.Draw();
    }

    [GlobalSetup(Target = nameof(DrawOneMesh))]
    public void StartOneMesh()
    {
        Start();
        // Taken before the joined meshes exist, so that the loop at the end turns off the
        // originals only.
        var seen = Renderer.All.OfType<MeshRenderer>().ToArray();
        var before = GlPainter.Triangles;
        // Pairs material number n with part number n of the mesh. Take drops materials beyond the
        // last part: three materials on a mesh of two parts give two pairs.
        var parts = seen.SelectMany(static renderer => renderer.SharedMaterials.Take(renderer.Mesh!.Triangles.Length).Select((material, part) => (Renderer: renderer, Material: material, Part: part)));
        // Outline and shadow belong to the key because they are set for a whole renderer: parts
        // that differ in either cannot share one, even with the same material.
        foreach (var look in parts.GroupBy(static part => (part.Material, part.Renderer.HasOutline, part.Renderer.CastsShadows)).ToArray())
        {
            var whole = new SceneObject("Whole").AddComponent<MeshRenderer>();
            whole.Mesh = Join(look.Select(static part => (part.Renderer, part.Part)));
            whole.SharedMaterials.Add(look.Key.Material);
            (whole.HasOutline, whole.CastsShadows) = (look.Key.HasOutline, look.Key.CastsShadows);
        }
        // Comes after the joining, which still reads the places and bones of the originals.
        foreach (var renderer in seen)
        {
            renderer.ComponentEnabled = false;
        }
        Picture.Draw();
        Console.WriteLine($"// As single meshes: {GlPainter.DrawCalls} draw calls, {GlPainter.Triangles} triangles instead of {before}");
    }

    [Benchmark(Baseline = true)]
    public void DrawOneMesh() => Picture.Draw();

    [Benchmark]
    public void DrawTown() => Picture.Draw();

    // As everything stands now, bent by its bones.
    private static Mesh Join(IEnumerable<(MeshRenderer Renderer, int Part)> parts)
    {
        var joiner = new MeshJoiner();
        foreach (var (renderer, part) in parts)
        {
            if (renderer is SkinnedRenderer skinned)
            {
                // The bones have already brought these vertices to their place, so no further
                // matrix may move them; other meshes still need that of their transform.
                joiner.Add(Bend(skinned), part, Matrix.Identity);
            }
            else
            {
                joiner.Add(WithNormals(renderer.Mesh!), part, renderer.Transform.World);
            }
        }
        return joiner.ToMesh("Whole");
    }

    // Signs have none, since no light falls on them.
    private static Mesh WithNormals(Mesh mesh)
    {
        // Gives a mesh without normals one for each vertex, so that it can be joined like the
        // rest. They are set on a copy, since the mesh itself is still the renderer's.
        if (mesh.Normals.Length > 0)
        {
            return mesh;
        }
        var copy = mesh.Copy();
        copy.Normals = [.. mesh.Vertices.Select(static _ => Vector3.Up)];
        return copy;
    }

    /// <summary>
    /// Needs a weight and a normal for each vertex, as one index runs through all three arrays. A
    /// vertex follows its Bone0 alone.
    /// </summary>
    private static Mesh Bend(SkinnedRenderer renderer)
    {
        var mesh = renderer.Mesh!.Copy();
        var bones = new Matrix[mesh.BindPoses.Length];
        renderer.GetBonePlaces(bones);
        for (var i = 0; i < mesh.Vertices.Length; i++)
        {
            mesh.Vertices[i] = bones[mesh.Weights[i].Bone0].Point(mesh.Vertices[i]);
            // Vector rather than Point, as a normal is a direction and must not take on the bone's
            // offset.
            mesh.Normals[i] = bones[mesh.Weights[i].Bone0].Vector(mesh.Normals[i]);
        }
        return mesh;
    }
}
