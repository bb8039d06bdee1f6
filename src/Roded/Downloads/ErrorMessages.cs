using System.Collections.Generic;
using Roded.Downloads.Requests;
using Roded.Localization;
using Roded.Services;

namespace Roded.Downloads;

/// <summary>The messages for players when a download has failed.</summary>
public static class ErrorMessages
{
    private static readonly Dictionary<FailReason, string> s_keys = new()
    {
        [FailReason.None] = "ERROR_UNEXPECTED",
        [FailReason.Cancelled] = "ERROR_DOWNLOAD_CANCELLED",
        [FailReason.CannotConnectToInternet] = "ERROR_NO_INTERNET",
        [FailReason.DiskFull] = "ERROR_DISK_FULL",
        [FailReason.InvalidResponse] = "ERROR_RETRIEVE_CONTENT",
        [FailReason.TimeOut] = "ERROR_DOWNLOAD_TIMEOUT",
    };

    /// <summary>In the player's language; before there is one, the text's key.</summary>
    public static string GetDownloadFailureErrorMessage(FailReason reason)
    {
        var key = s_keys.GetValueOrDefault(reason, s_keys[FailReason.None]);
        return CoreServices.Get<ILocalizationService>()?.GetText(key) ?? key;
    }
}
