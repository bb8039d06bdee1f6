using System;
using System.IO;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Roded.Extensions;

namespace Roded.Images;

/// <summary>Whether a new picture has only colours, or transparent parts as well.</summary>
public enum TextureFormat
{
    RGB24,
    RGBA32,
}

/// <summary>Takes pictures of what cameras see, and keeps pictures as PNG files.</summary>
public static class ImageManager
{
    private static readonly Color s_clearColor = new(0, 0, 0, 0);

    /// <summary>
    /// Draws once what the camera sees. This waits for the graphics card, and frees unused memory, so it isn't meant for every frame.
    /// </summary>
    /// <param name="destination">The texture for the picture; null for a new one. Without a camera it is returned unchanged.</param>
    /// <param name="apply">Whether the change is shown at once wherever the texture is used.</param>
    /// <param name="respectAspect">Whether the camera sees as wide a part of the world as the picture is, whatever it draws into.</param>
    /// <param name="renderTexturePath">A canvas of the content, below "Textures/", into which the camera goes on drawing; null for one that is gone afterwards.</param>
    public static Texture RenderToTexture(Camera cameraToRender, int textureWidth, int textureHeight,
        TextureFormat format = TextureFormat.RGB24, Texture destination = null, bool apply = true,
        bool respectAspect = false, string renderTexturePath = null, bool clearColourBuffer = false, bool garbageCollect = true)
    {
        if (!Alive(cameraToRender))
        {
            return destination;
        }
        var canvas = renderTexturePath is null ? null : Resources.Load<RenderTexture>("Textures/" + renderTexturePath);
        var target = IfAlive(canvas) ?? new RenderTexture(textureWidth, textureHeight);
        if (clearColourBuffer)
        {
            target.Clear(clearDepth: true, clearColor: true, s_clearColor);
        }
        var before = cameraToRender.Target;
        cameraToRender.Target = target;
        cameraToRender.Aspect = respectAspect ? (float)textureWidth / textureHeight : 0;
        cameraToRender.Render();
        target.ReadBack();
        var isNew = !Alive(destination);
        destination = isNew ? new Texture(textureWidth, textureHeight) : destination;
        var width = Math.Min(Math.Min(textureWidth, target.Width), destination.Width);
        for (var y = 0; y < Math.Min(Math.Min(textureHeight, target.Height), destination.Height); y++)
        {
            target.Pixels.AsSpan(y * target.Width, width).CopyTo(destination.Pixels.AsSpan(y * destination.Width));
        }
        if (isNew && format == TextureFormat.RGB24)
        {
            MakeSolid(destination.Pixels);
        }
        if (apply)
        {
            destination.MarkChanged();
        }
        if (!Alive(canvas))
        {
            (cameraToRender.Target, cameraToRender.Aspect) = (before, 0);
            Destroy(target);
        }
        Resources.ReleaseUnused();
        if (garbageCollect)
        {
            GC.Collect();
        }
        return destination;
    }

    public static void SaveTextureToDisk(string directory, string filename, Texture texture)
    {
        Directory.CreateDirectory(directory);
        texture.WriteFile(GetPath(directory, filename), static picture => PictureFile.ToPng(picture));
    }

    /// <summary>Null when there is no such file, or no picture in it.</summary>
    public static Texture LoadTextureFromDisk(string directory, string filename)
    {
        var path = GetPath(directory, filename);
        return File.Exists(path) ? PictureFile.Read(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(filename)) : null;
    }

    public static void DeleteFileFromDisk(string directory, string filename)
    {
        var path = GetPath(directory, filename);
        if (File.Exists(path))
        {
            File.Delete(path);
        }
    }

    /// <summary>The new directory must be there, and no file of that name in it.</summary>
    public static void RenameFileFromDisk(string oldDirectory, string oldFilename, string newDirectory, string newFilename)
    {
        var path = GetPath(oldDirectory, oldFilename);
        if (File.Exists(path))
        {
            File.Move(path, GetPath(newDirectory, newFilename));
        }
    }

    private static void MakeSolid(Span<Color32> pixels)
    {
        foreach (ref var pixel in pixels)
        {
            pixel.A = byte.MaxValue;
        }
    }

    private static string GetPath(string directory, string filename) => directory + Path.DirectorySeparatorChar + filename;
}
