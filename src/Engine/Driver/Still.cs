using System.IO;
using Engine.Device;
using Engine.Drawing;

namespace Engine.Driver;

/// <summary>Saves the picture that the window shows.</summary>
internal static class Still
{
    public static void Save(string path)
    {
        if (Picture.Capture() is not { } picture)
        {
            throw new DriverException(Window.Graphics is null ? "the game draws nothing; start it with --offscreen or --window" : "nothing was drawn yet");
        }
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, PictureFile.ToPng(picture, isSolid: true));
    }
}
