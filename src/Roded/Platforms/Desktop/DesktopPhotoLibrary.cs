using System;
using Engine.Device;
using Engine.Drawing;
using Roded.Hardware.Devices;

namespace Roded.Platforms.Plugins;

/// <summary>Lets the player choose a picture's file.</summary>
[PluginClass("com.roded.hardware.AndroidPhotoLibrary")]
internal static class DesktopPhotoLibrary
{
    private static IPhotoLibraryProxy s_proxy;
    private static int s_longestSide = 1024;

    public static void initializeCallbacks(IPhotoLibraryProxy proxy) => s_proxy = proxy;

    public static void setMaxImageQuality(string quality)
        => s_longestSide = 1024 * ((int)Enum.Parse<PhotoGalleryImageQuality>(quality) + 1);

    public static void openDeviceLibrary() => PictureFolder.Pick(static file =>
    {
        if (file is not null && PictureFile.Read(file, longestSide: s_longestSide) is { } picture)
        {
            s_proxy.OnPhotoSelected(Convert.ToBase64String(PictureFile.ToPng(picture)));
        }
    });
}
