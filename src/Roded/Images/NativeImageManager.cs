/*
 * Writes a picture as a PNG file into the gallery's folder and then makes the library aware of it.
 * On newer systems an AndroidMediaProvider does the second step and reports through its events; on
 * older ones the file is scanned, and the player must have given permission first. Initialize
 * chooses between the two by creating the provider or leaving it null, and Clear undoes that. The
 * plug-in and the permission question reach this component by the name of its scene object.
 */
using System;
using System.Globalization;
using System.IO;
using Engine;
using Engine.Drawing;
using Roded.Hardware;
using Roded.Patterns.Singleton;

namespace Roded.Images;

/// <summary>Puts pictures from the game among the player's own, and says how that went.</summary>
public sealed class NativeImageManager : SingletonComponent<NativeImageManager>
{
    private const string Folder = "Sharing/";

    private AndroidMediaProvider _androidMediaProvider;
    /// <summary>
    /// Stays after the player's answer, so that the caller can still fetch it, until another
    /// picture has to wait or Clear drops it.
    /// </summary>
    private Texture _imageToSave;
    private string _imageToSaveName;

    /// <summary>May be called from another thread.</summary>
    public Action<ImageSaveResult> ImageSaveResultCallback { get; set; }

    /// <summary>
    /// Hears the answer to the question that SaveImageToLibrary asks, which is the moment to save
    /// ImageToSave again if it was granted.
    /// </summary>
    public Action<PermissionStatusType> OnPhotosAuthorization { get; set; }

    /// <summary>The picture that waits for the player's permission. After that the caller must save it again.</summary>
    public Texture ImageToSave => _imageToSave;

    public string ImageToSaveName => _imageToSaveName;

    public static PermissionMediaType GetMediaType() => PermissionMediaType.Storage;

    public static void SaveImage(string filePath, Texture image)
    {
        ArgumentNullException.ThrowIfNull(filePath);
        ThrowIfMissing(image);
        // This also creates the directory, so the "Sharing" folder needn't exist before the first
        // picture.
        ImageManager.SaveTextureToDisk(Path.GetDirectoryName(filePath), Path.GetFileName(filePath), image);
    }

    public void SaveImageToLibrary(Texture image, string imageName)
    {
        var gallery = AndroidNativeImageWorker.GetPhotoGalleryPath();
        if (string.IsNullOrEmpty(gallery))
        {
            return;
        }
        // The provider exists only on systems that need no permission, so its absence means that
        // the permission must be checked.
        if (_androidMediaProvider is null && Permissions.GetDeviceStatus(GetMediaType()) != PermissionStatusType.Granted)
        {
            _imageToSave = image;
            _imageToSaveName = imageName;
            // The answer comes later and finds its method by name, so OnAuthorizationCallback must
            // stay on this scene object.
            Permissions.RequestPermission(GetMediaType(), SceneObject.Name, nameof(OnAuthorizationCallback));
            return;
        }
        // The invariant culture keeps the year and the digits of the file name the same under
        // every regional setting; some calendars would count the years differently.
        var path = Path.Combine(gallery, Folder, string.Format(CultureInfo.InvariantCulture, "{0}{1:yyyy-MM-dd_HH-mm-ss}.png", imageName, DateTime.Now));
        try
        {
            SaveImage(path, image);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The picture can't be saved: {exception.Message}", this);
            OnAddImageFailed();
            return;
        }
        ImportImage(path);
    }

    public void ImportImage(string filePath)
    {
        if (_androidMediaProvider is not null)
        {
            _androidMediaProvider.AddImageToMediaStore(filePath);
        }
        else
        {
            AndroidNativeImageWorker.ScanImage(filePath);
        }
    }

    /// <summary>Called by the system with the name of a <see cref="PermissionStatusType"/>.</summary>
    public void OnAuthorizationCallback(string result)
        => OnPhotosAuthorization?.Invoke(Enum.IsDefined(typeof(PermissionStatusType), result ?? "") ? Enum.Parse<PermissionStatusType>(result) : PermissionStatusType.Unknown);

    /// <summary>Called by the system with the name or the number of an <see cref="ImageSaveResult"/>.</summary>
    public void SaveResult(string text)
    {
        // TryParse also takes numbers without a name, hence the second check: "1" gives Failure,
        // while "7" can be parsed but isn't defined, and so is logged and reported as Failure.
        if (!Enum.TryParse(text, out ImageSaveResult result) || !Enum.IsDefined(result))
        {
            EngineLog.Warning($"The result: {text} for saving an image on the device isn't valid", this);
            result = ImageSaveResult.Failure;
        }
        ImageSaveResultCallback?.Invoke(result);
    }

    protected override void Initialize()
    {
        base.Initialize();
        AndroidNativeImageWorker.InitCallback(SceneObject.Name);
        if (AndroidMediaProvider.IsSupported)
        {
            _androidMediaProvider = new AndroidMediaProvider();
            _androidMediaProvider.AddImageFailed += OnAddImageFailed;
            _androidMediaProvider.AddImageSucceeded += OnAddImageSucceeded;
        }
    }

    protected override void Clear()
    {
        base.Clear();
        if (_androidMediaProvider is not null)
        {
            _androidMediaProvider.AddImageFailed -= OnAddImageFailed;
            _androidMediaProvider.AddImageSucceeded -= OnAddImageSucceeded;
            _androidMediaProvider.Dispose();
            _androidMediaProvider = null;
        }
        _imageToSave = null;
        _imageToSaveName = null;
    }

    private void OnAddImageFailed() => ImageSaveResultCallback?.Invoke(ImageSaveResult.Failure);

    private void OnAddImageSucceeded() => ImageSaveResultCallback?.Invoke(ImageSaveResult.Success);
}
