namespace Roded.Downloads.Requests;

/// <summary>Why a file has not come.</summary>
public enum FailReason
{
    None = 0,
    Cancelled = 1,
    CannotConnectToInternet = 2,
    DiskFull = 3,

    /// <summary>The server doesn't have it, or has something else.</summary>
    InvalidResponse = 4,

    InvalidRequest = 5,
    ManifestOfflineRequiresDownload = 6,
    TimeOut = 7,
}
