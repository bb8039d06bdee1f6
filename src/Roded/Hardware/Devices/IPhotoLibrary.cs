using System;
using Engine.Drawing;

namespace Roded.Hardware.Devices;

/// <summary>How large a picture from the library may come into the game.</summary>
public enum PhotoGalleryImageQuality
{
    OneK = 0,
    TwoK = 1,
    ThreeK = 2,
    FourK = 3,
}

/// <summary>The player's own pictures, from which one can be picked.</summary>
public interface IPhotoLibrary : IHardwareDevice
{
    event Action<Texture> ImageSelected;

    void OpenDeviceLibrary();

    void SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality quality);

    Texture GetLastSelectedPhotoFromLibrary();
}
