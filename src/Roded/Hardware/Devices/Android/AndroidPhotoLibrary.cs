using System;
using System.Threading;
using Engine.Drawing;
using Engine.Frame;
using Engine.Objects;
using Roded.FrameHooks;
using Roded.Platforms.Plugins;

namespace Roded.Hardware.Devices.Android;

/// <summary>Lets the system pick a picture. It arrives on another thread, and is unpacked in the next frame.</summary>
public sealed class AndroidPhotoLibrary : IPhotoLibrary, IPhotoLibraryProxy
{
    private const string ClassName = "com.roded.hardware.AndroidPhotoLibrary";

    private Texture _cachedBuiltTexture;

    // In base 64, waiting for the next frame.
    private string _tempData;

    public AndroidPhotoLibrary()
    {
        Plugin.CallStatic(ClassName, "initializeCallbacks", this);
        PlayerLoopHooks.AddSubsystem<UpdatePhase>(typeof(AndroidPhotoLibrary), OnUpdate);
    }

    public event Action<Texture> ImageSelected;

    public void OpenDeviceLibrary() => Plugin.CallStatic(ClassName, "openDeviceLibrary");

    public void SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality quality)
        => Plugin.CallStatic(ClassName, "setMaxImageQuality", quality.ToString());

    public Texture GetLastSelectedPhotoFromLibrary() => _cachedBuiltTexture;

    /// <summary>Called by the plug-in.</summary>
    public void OnPhotoSelected(string picture) => Volatile.Write(ref _tempData, picture);

    // Stays for good: the frame may not be changed from the plug-in's thread, and looking costs nothing.
    private void OnUpdate()
    {
        if (Volatile.Read(ref _tempData) is null || Interlocked.Exchange(ref _tempData, null) is not { } data)
        {
            return;
        }
        if (data.Length > 0)
        {
            Destroy(_cachedBuiltTexture);
            _cachedBuiltTexture = PictureFile.Read(Convert.FromBase64String(data)) ?? new Texture(1, 1);
        }
        if (Alive(_cachedBuiltTexture))
        {
            Guard.Raise(ImageSelected, _cachedBuiltTexture);
        }
    }
}
