using System;
using System.IO;

namespace Engine.Device;

/// <summary>The player's own pictures, outside the game.</summary>
public static class PictureFolder
{
    /// <summary>Where the game leaves pictures for the player. A game that is played by commands keeps them with its saves.</summary>
    public static string Path
    {
        get
        {
            var pictures = App.Options.HasFixedClock || !App.Options.HasWindow ? "" : Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);
            return System.IO.Path.Combine(pictures.Length > 0 ? pictures : System.IO.Path.Combine(App.Options.UserFolder, "Pictures"), App.Options.Title);
        }
    }

    /// <summary>Asks the player for a picture. Null lets the window do that. Tests put their own here.</summary>
    public static Action<Action<byte[]?>>? Asker { get; set; }

    /// <summary>Lets the player pick one. The answer, null for none, may come from another thread.</summary>
    public static void Pick(Action<byte[]?> then)
    {
        if (Asker is { } asker)
        {
            asker(then);
            return;
        }
        Window.PickPicture(file => then(Read(file)));
    }

    private static byte[]? Read(string? file)
    {
        try
        {
            return file is null ? null : File.ReadAllBytes(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The picture can't be read: {exception.Message}");
            return null;
        }
    }
}
