/*
 * Answers requests to save a picture by checking that its file exists, with nothing copied.
 * DesktopImages sends its answer by name to a scene object, one frame later, while
 * DesktopMediaProvider calls its proxy before the request returns. InitCallback or setProxy
 * therefore has to come first.
 */
using System.IO;
using Engine.Device;
using Engine.Objects;
using Roded.FrameHooks;

namespace Roded.Platforms.Plugins;

/// <summary>The folder of pictures. A file that lies in it is in the library already.</summary>
[PluginClass("com.roded.images.NativeImageManager")]
internal static class DesktopImages
{
    private static string s_listener;

    public static void InitCallback(string objectName) => s_listener = objectName;

    public static string GetPhotoGalleryPath() => PictureFolder.Path;

    public static void ScanImage(string path) => Answer(File.Exists(path));

    public static void SavePhotoToLibrary(string path) => Answer(File.Exists(path));

    /// <summary>
    /// Whether the file exists is settled at the call, but the listener's name is read only when
    /// the message goes out, so an InitCallback in between redirects the answer.
    /// </summary>
    private static void Answer(bool isThere)
        => DelayCall.ByOneFrame(() => Scenes.SendMessage(s_listener, "SaveResult", isThere ? "Success" : "Failure"));
}

[PluginClass("com.roded.images.MediaProvider")]
internal sealed class DesktopMediaProvider
{
    private IMediaProviderProxy _proxy;

    public void setProxy(IMediaProviderProxy proxy) => _proxy = proxy;

    /// <summary>
    /// Needs a proxy, as both outcomes are reported through it.
    /// </summary>
    public void addImageToMediaStore(string path)
    {
        if (File.Exists(path))
        {
            _proxy.OnAddImageSucceeded();
        }
        else
        {
            _proxy.OnAddImageFailed();
        }
    }
}
