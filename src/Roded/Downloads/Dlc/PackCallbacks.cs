/*
 * Bundles the three callbacks of a request, so that they travel as one value. AddTo hooks them to
 * a request without starting it, while Start hands them over in the very call that starts it.
 */
using System;

namespace Roded.Downloads.Dlc;

/// <summary>The callbacks of a request; each may be null.</summary>
internal sealed record PackCallbacks(Action<IDownloadPackRequest> Succeeded, Action<string, RequestError> Failed, Action<IDownloadPackRequest> Updated)
{
    public static PackCallbacks None { get; } = new(null, null, null);

    public void AddTo(IDownloadPackRequest request)
    {
        // Adding null to an ordinary event changes nothing, so missing callbacks need no check.
        request.Succeeded += Succeeded;
        request.Failed += Failed;
        request.Updated += Updated;
    }

    public void Start(IDownloadPackRequest request, bool downloadIfMissing, bool displayErrorPopups, bool isSynchronous)
    {
        if (isSynchronous)
        {
            request.DownloadSync(Succeeded, Failed, Updated, downloadIfMissing, displayErrorPopups);
        }
        else
        {
            request.DownloadAsync(Succeeded, Failed, Updated, downloadIfMissing, displayErrorPopups);
        }
    }
}
