/*
 * Passes picture files to a Java plug-in and turns its answers into events. The constructor gives
 * the plug-in this object as its proxy, through which OnAddImageFailed and OnAddImageSucceeded are
 * called. After Dispose the plug-in's object is gone, so no more pictures may be added.
 */
using System;
using Engine.Device;
using Engine.Objects;
using Roded.Platforms.Plugins;

namespace Roded.Images;

/// <summary>Newer systems keep the library themselves, and need no permission for a picture that the game adds.</summary>
internal sealed class AndroidMediaProvider : IMediaProviderProxy, IDisposable
{
    /// <summary>
    /// Level 28 is still unsupported and 29 is the first that works; the 0 of other platforms is
    /// unsupported too.
    /// </summary>
    private const int LastLevelWithout = 28;

    private Plugin _javaObject;

    public AndroidMediaProvider()
    {
        _javaObject = Plugin.Create("com.roded.images.MediaProvider");
        _javaObject.Call("setProxy", this);
    }

    public event Action AddImageFailed;
    public event Action AddImageSucceeded;

    public static bool IsSupported => GetAndroidSdkInt() > LastLevelWithout;

    /// <summary>0 on other platforms.</summary>
    public static int GetAndroidSdkInt()
        => DeviceFacts.Platform == RuntimePlatform.Android ? Plugin.GetStatic<int>("android.os.Build$VERSION", "SDK_INT") : 0;

    public void AddImageToMediaStore(string filePath)
    {
        ArgumentNullException.ThrowIfNull(filePath);
        _javaObject.Call("addImageToMediaStore", filePath);
    }

    public void OnAddImageFailed() => Guard.Raise(AddImageFailed);

    public void OnAddImageSucceeded() => Guard.Raise(AddImageSucceeded);

    public void Dispose() => _javaObject = null;
}
