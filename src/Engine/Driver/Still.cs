using System.IO;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Driver;

/// <summary>Saves the picture that the window shows.</summary>
internal static class Still
{
    public static void Save(string path)
    {
        var picture = Take();
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, PictureFile.ToPng(picture, isSolid: true));
    }

    public static Texture Take()
        => Picture.Capture() is { } picture ? picture
            : throw new DriverException(Window.Graphics is null ? "the game draws nothing; start it with --offscreen or --window" : "nothing was drawn yet");

    /// <summary>Saves how a thing looks from another side than the player's: from the south, and turned by so many degrees.</summary>
    public static void Save(string path, Vector3 middle, float turn, float distance, float tilt)
    {
        if (Picture.MainCamera is not { } camera)
        {
            throw new DriverException("no camera looks at the world");
        }
        var (place, rotation) = (camera.Transform.Position, camera.Transform.Rotation);
        camera.Transform.Rotation = Quaternion.FromEuler(tilt, turn, 0);
        camera.Transform.Position = middle - camera.Transform.Forward * distance;
        try
        {
            Save(path);
        }
        finally
        {
            (camera.Transform.Position, camera.Transform.Rotation) = (place, rotation);
        }
    }
}
