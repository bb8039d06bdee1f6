namespace Roded.Platforms.Plugins;

// Plug-ins call these back, perhaps on a thread of their own.

internal interface IDialogProxy
{
    void OnButtonPressed(int index);
}

internal interface IMediaProviderProxy
{
    void OnAddImageFailed();

    void OnAddImageSucceeded();
}

internal interface IPhotoLibraryProxy
{
    /// <param name="picture">The bytes of its file, in base 64.</param>
    void OnPhotoSelected(string picture);
}

internal interface IInstallReferrerProxy
{
    void OnServiceConnected();

    void OnServiceDisconnected();

    void OnServiceUnavailable();

    void OnFeatureUnsupported();

    void OnDeveloperError();
}
