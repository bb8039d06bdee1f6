using System;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Hardware.Devices.iOS;

/// <summary>The system sends a picked picture to all listeners, so there is one library for everybody.</summary>
public sealed class iOSPhotoLibrary : IPhotoLibrary
{
    private static Texture s_lastPicture;

    private static event Action<Texture> Selected;

    public event Action<Texture> ImageSelected
    {
        add => Selected += value;
        remove => Selected -= value;
    }

    public void OpenDeviceLibrary()
    {
    }

    public void SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality quality)
    {
    }

    public Texture GetLastSelectedPhotoFromLibrary() => s_lastPicture;

    /// <summary>Called by the system with a picture in base 64, or null when none was picked.</summary>
    internal static void OnPhotoSelected(string picture)
    {
        if (picture is not null)
        {
            s_lastPicture = PictureFile.Read(Convert.FromBase64String(picture)) ?? new Texture(1, 1);
        }
        Guard.Raise(Selected, s_lastPicture);
    }
}
