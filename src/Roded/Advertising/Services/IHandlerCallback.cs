namespace Roded.Advertising.Services;

/// <summary>What a service can tell its <see cref="AdHandler"/>.</summary>
public interface IHandlerCallback
{
    void OnCacheSuccess();

    void OnCacheFailed(string error);

    void OnDisplayed();

    void OnDismissed();

    void OnDisplayFailed();
}
