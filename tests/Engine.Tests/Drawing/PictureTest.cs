using System;
using System.IO;
using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Tests.Drawing;

/// <summary>Needs something that draws; the processor is enough.</summary>
public sealed class PictureFactAttribute : FactAttribute
{
    private static readonly Lazy<string?> s_obstacle = new(FindObstacle);

    public PictureFactAttribute([CallerFilePath] string? file = null, [CallerLineNumber] int line = -1) : base(file, line) => Skip = Obstacle;

    public static string? Obstacle => s_obstacle.Value;

    private static string? FindObstacle()
    {
        try
        {
            new SdlWindow(new AppOptions { ContentRoot = "", UserFolder = "", IsOffscreen = true, HasFixedClock = true }).Dispose();
            return null;
        }
        catch (DeviceException exception)
        {
            return exception.Message;
        }
    }
}

/// <summary>A table of cases that need the same.</summary>
public sealed class PictureTheoryAttribute : TheoryAttribute
{
    public PictureTheoryAttribute([CallerFilePath] string? file = null, [CallerLineNumber] int line = -1) : base(file, line) => Skip = PictureFactAttribute.Obstacle;
}

/// <summary>A black picture, three metres high, made without a screen, with the game's own shaders.</summary>
public abstract class PictureTest : EngineTest
{
    /// <summary>Two triangles that fill a square metre and look back at the camera.</summary>
    protected static readonly Vector3[] Corners = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)];

    protected PictureTest()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "Shaders");
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(ContentRoot, "Shaders", Path.GetRelativePath(folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        Start();
    }

    protected Camera Camera { get; private set; } = null!;

    /// <summary>Ends the run before, if any, and begins one that paints.</summary>
    protected void Start()
    {
        var options = App.Options;
        App.End();
        App.Start(new AppOptions
        {
            ContentRoot = options.ContentRoot,
            UserFolder = options.UserFolder,
            Assemblies = options.Assemblies,
            IsOffscreen = true,
            HasFixedClock = true,
            Width = 480,
            Height = 320,
        });
        ContentFiles.Forget();
        Scenes.Active = Scenes.CreateEmpty("Test");
        Camera = Make<Camera>("Camera");
        Camera.Clear = CameraClear.Color;
        (Camera.IsOrthographic, Camera.OrthographicSize) = (true, 1.5f);
    }

    protected static Mesh Square()
    {
        var mesh = new Mesh { Vertices = [.. Corners], Normals = [.. Array.ConvertAll(Corners, static _ => Vector3.Back)], Triangles = [[0, 1, 2, 0, 2, 3]] };
        mesh.SetTexCoords(0, [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        return mesh;
    }

    protected static MeshRenderer Put(Mesh mesh, Material material, float x = 0, float y = 0, float z = 5)
    {
        var renderer = Make<MeshRenderer>();
        (renderer.Mesh, renderer.CastsShadows) = (mesh, false);
        renderer.SharedMaterials.Add(material);
        renderer.Transform.Position = new Vector3(x, y, z);
        return renderer;
    }

    /// <summary>The colour of the picture at a point of the world.</summary>
    protected static string ColorAt(float x, float y = 0)
    {
        var picture = Picture.Capture()!;
        var metre = picture.Height / 3f;
        var pixel = picture.Pixels[(int)(picture.Height / 2 + y * metre) * picture.Width + (int)(picture.Width / 2 + x * metre)];
        return $"{pixel.R:x2}{pixel.G:x2}{pixel.B:x2}";
    }
}
