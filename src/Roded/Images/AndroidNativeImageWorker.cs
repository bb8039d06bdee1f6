using Roded.Platforms.Plugins;

namespace Roded.Images;

/// <summary>The plug-in that knows where the player's pictures are.</summary>
internal static class AndroidNativeImageWorker
{
    private const string JavaClassName = "com.roded.images.NativeImageManager";

    public static void InitCallback(string objectName) => Plugin.CallStatic(JavaClassName, "InitCallback", objectName);

    /// <summary>Empty or null when there is no library.</summary>
    public static string GetPhotoGalleryPath() => Plugin.CallStatic<string>(JavaClassName, "GetPhotoGalleryPath");

    public static void ScanImage(string path) => Plugin.CallStatic(JavaClassName, "ScanImage", path);

    /// <summary>For systems that copy a picture into the library, instead of finding it there.</summary>
    public static void SaveImageToLibrary(string path) => Plugin.CallStatic(JavaClassName, "SavePhotoToLibrary", path);

    /// <summary>The counterpart of <see cref="InitCallback"/>. The plug-in keeps nothing, so there is nothing to give back.</summary>
    public static void Destroy()
    {
    }
}
