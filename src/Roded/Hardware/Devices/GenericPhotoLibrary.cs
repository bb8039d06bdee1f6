using System;
using Engine.Drawing;

namespace Roded.Hardware.Devices;

/// <summary>Where there is no library, an empty picture stands for the one that was picked.</summary>
public sealed class GenericPhotoLibrary : IPhotoLibrary
{
    public event Action<Texture> ImageSelected
    {
        add { }
        remove { }
    }

    public void OpenDeviceLibrary()
    {
    }

    public void SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality quality)
    {
    }

    public Texture GetLastSelectedPhotoFromLibrary() => new(1, 1);
}
