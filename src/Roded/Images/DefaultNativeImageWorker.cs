namespace Roded.Images;

/// <summary>Stands in for <see cref="AndroidNativeImageWorker"/> where the player has no library of pictures: nothing is saved there.</summary>
internal static class DefaultNativeImageWorker
{
    public static void InitCallback(string objectName)
    {
    }

    public static string GetPhotoGalleryPath() => null;

    public static void ScanImage(string path)
    {
    }

    public static void SaveImageToLibrary(string path)
    {
    }

    public static void Destroy()
    {
    }
}
