/*
 * Compares drawing many separate props with drawing the same triangles as a single mesh. Each
 * benchmark method has a setup of its own: both start the same scene and make the same balls, then
 * either put them up one by one or join them into one mesh. PlaceOf and ColorOf depend only on a
 * prop's number, which keeps the two scenes alike. The benchmark methods themselves only draw what
 * their setup left.
 */
using System;
using System.IO;
using System.Linq;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Gl;
using Engine.Numbers;
using Engine.Objects;

namespace Benchmarks.Drawing;

/// <summary>
/// A frame with 2,000 props in sight, and the same triangles as one mesh. The props should cost at most 1.3 times as
/// much, take few draw calls (told before each run) and leave no garbage.
/// </summary>
[MemoryDiagnoser]
public class DrawingBenchmark : EngineBenchmark
{
    private const int PropCount = 2000;
    private const int KindCount = 12;

    [GlobalSetup(Target = nameof(DrawOneMesh))]
    public void StartOneMesh()
    {
        Start();
        var kinds = MakeKinds();
        // Vertices, normals and colours are all listed in the order of the props, so that one
        // index fits all three. The place and colour that a prop has of its own are baked into the
        // vertices here.
        var all = new Mesh
        {
            Vertices = [.. Enumerable.Range(0, PropCount).SelectMany(i => kinds[i % KindCount].Vertices.Select(v => v + PlaceOf(i)))],
            Normals = [.. Enumerable.Range(0, PropCount).SelectMany(i => kinds[i % KindCount].Normals)],
            Colors = [.. Enumerable.Range(0, PropCount).SelectMany(i => kinds[i % KindCount].Vertices.Select(_ => (Color32)ColorOf(i)))],
        };
        var first = 0;
        // Works only if it is walked through once, in order, as first grows along the way. Prop 0
        // has 45 vertices and prop 1 has 66, so their corners start at 0 and 45, and those of prop
        // 2 at 111. The inner Select runs after first has moved on, hence the copy in start.
        var corners = Enumerable.Range(0, PropCount).SelectMany(i =>
        {
            var start = first;
            first += kinds[i % KindCount].Vertices.Length;
            return kinds[i % KindCount].Triangles[0].Select(corner => start + corner);
        });
        all.Triangles = [[.. corners]];
        Put(all, new Material(Shader.Find("Clay")));
        DrawFirst();
    }

    [GlobalSetup(Target = nameof(DrawProps))]
    public void StartProps()
    {
        Start();
        var kinds = MakeKinds();
        var clay = new Material(Shader.Find("Clay"));
        for (var i = 0; i < PropCount; i++)
        {
            var prop = Put(kinds[i % KindCount], clay);
            prop.Transform.Position = PlaceOf(i);
            // All props share one material; the colour is set on the renderer instead.
            prop.SetOverride("_Color", ColorOf(i));
        }
        DrawFirst();
    }

    [Benchmark(Baseline = true)]
    public void DrawOneMesh() => Picture.Draw();

    [Benchmark]
    public void DrawProps() => Picture.Draw();

    private void Start()
    {
        App.Start(new AppOptions
        {
            ContentRoot = Path.Combine(AppContext.BaseDirectory, "content"),
            UserFolder = Folder,
            IsOffscreen = true,
            HasFixedClock = true,
        });
        Scenes.Active = Scenes.CreateEmpty("Town");
        new SceneObject("Sun").AddComponent<SunLight>().Transform.Rotation = Quaternion.FromEuler(50, 30, 0);
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.SetPose(new Vector3(0, 18, -14), Quaternion.FromEuler(35, 0, 0));
    }

    private static void DrawFirst()
    {
        // Keeps the first picture out of the measurement and fills the counters told below.
        Picture.Draw();
        Console.WriteLine($"// {GlPainter.DrawCalls} draw calls, {GlPainter.Triangles} triangles with their shadows");
    }

    private static MeshRenderer Put(Mesh mesh, Material material)
    {
        var renderer = new SceneObject("Prop").AddComponent<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.SharedMaterials.Add(material);
        return renderer;
    }

    /// <summary>
    /// Fifty to a row, by integer division: prop 123 stands at x = 23 * 0.6 - 15 = -1.2, z = 2 *
    /// 0.8 = 1.6.
    /// </summary>
    private static Vector3 PlaceOf(int prop) => new(prop % 50 * 0.6f - 15, 0, prop / 50 * 0.8f);

    private static Color ColorOf(int prop) => new(0.5f + prop % 7 * 0.07f, 0.4f + prop % 5 * 0.1f, 0.6f);

    /// <summary>
    /// Twelve meshes of only four shapes, with 4 to 7 rings; kinds 0, 4 and 8 look the same but are
    /// separate meshes.
    /// </summary>
    private static Mesh[] MakeKinds() => [.. Enumerable.Range(0, KindCount).Select(static kind => MakeBall(4 + kind % 4))];

    private static Mesh MakeBall(int rings)
    {
        var around = rings * 2;
        // Row 0 is the lowest point. The last step of a row repeats the first one's place, so that
        // a row has around + 1 vertices: with 4 rings, 5 rows of 9.
        var corners = from ring in Enumerable.Range(0, rings + 1)
                      from step in Enumerable.Range(0, around + 1)
                      let down = MathF.PI * ring / rings
                      let turn = MathF.Tau * step / around
                      select new Vector3(MathF.Sin(down) * MathF.Cos(turn), -MathF.Cos(down), MathF.Sin(down) * MathF.Sin(turn));
        // Two triangles for each field between two rows. With 4 rings the first field has the
        // corners 0, 9, 1 and 1, 9, 10.
        var triangles = from ring in Enumerable.Range(0, rings)
                        from step in Enumerable.Range(0, around)
                        let at = ring * (around + 1) + step
                        let above = at + around + 1
                        from corner in new[] { at, above, at + 1, at + 1, above, above + 1 }
                        select corner;
        // On a ball of radius 1 a point is its own normal; the vertices are the same points at
        // radius 0.25.
        var normals = corners.ToArray();
        return new Mesh { Normals = normals, Vertices = Array.ConvertAll(normals, static normal => normal * 0.25f), Triangles = [[.. triangles]] };
    }
}
