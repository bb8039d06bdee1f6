using System;
using System.IO;
using Engine.Assets;
using Engine.Content;
using Roded.Debugging;

namespace Roded.Downloads.Dlc;

/// <summary>Opens bundles that lie on the device, at once.</summary>
internal static class SyncBundleProvider
{
    /// <summary>Null when it can't be opened.</summary>
    /// <param name="location">Where its file lies.</param>
    public static SyncAssetBundleResource Provide(string location)
    {
        try
        {
            return new SyncAssetBundleResource(Bundle.Open(location));
        }
        catch (Exception exception) when (exception is ContentException or IOException or UnauthorizedAccessException)
        {
            Devorni.LogWarning(nameof(SyncBundleProvider), $"the bundle failed {location}: {exception.Message}");
            return null;
        }
    }
}

/// <summary>A bundle whose content can be found for as long as nobody releases it.</summary>
internal sealed class SyncAssetBundleResource(Bundle bundle)
{
    public void Release() => bundle.Close();
}
