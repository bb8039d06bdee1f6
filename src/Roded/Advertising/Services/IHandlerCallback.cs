namespace Roded.Advertising.Services;

/// <summary>The reports of a service to its <see cref="AdHandler"/>.</summary>
public interface IHandlerCallback
{
    void OnCacheSuccess();

    void OnCacheFailed(string error);

    void OnDisplayed();

    void OnDismissed();

    void OnDisplayFailed();
}
