/*
 * Finds out whether the machine is on the internal network by requesting a marker file over HTTPS
 * from the configured host. Send reports false straight away when no host is set or the connection
 * is not a local area network; otherwise a background task makes the request. The result comes
 * through RequestComplete, so subscribe before calling Send.
 */
using System;
using System.Net.Http;
using System.Threading.Tasks;
using Engine.Device;
using Engine.Objects;
using Roded.FrameHooks;
using Roded.Initialization;
using Roded.Networking;

namespace Roded.Authentication.Legacy;

/// <summary>Looks whether this is our own network: there is a file that nobody outside can fetch.</summary>
public sealed class NetworkFileRequest
{
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(10);

    /// <summary>Whether it is.</summary>
    public event Action<bool> RequestComplete;

    public void Send()
    {
        var settings = FrameworkSettings.Find<AuthenticationSettings>();
        if (string.IsNullOrEmpty(settings.InternalHost) || RodedInternetReachability.Instance is not { NetworkReachability: NetworkReachability.ReachableViaLocalAreaNetwork })
        {
            Guard.Raise(RequestComplete, false);
            return;
        }
        DownloadInternalFile(settings.InternalHost, new CertificateHandler(settings.InternalHostKey));
    }

    private void DownloadInternalFile(string host, CertificateHandler certificates)
    {
        var download = Task.Run(async () =>
        {
            // The callback decides about the server's certificate by comparing its public key with
            // the one in the settings. Redirects are not followed, so a 302 comes back as it is
            // and counts as false.
            using var client = new HttpClient(new HttpClientHandler
            {
                AllowAutoRedirect = false,
                ServerCertificateCustomValidationCallback = (_, certificate, _, _) => certificate is not null && certificates.ValidateCertificate(certificate.RawData),
            })
            { Timeout = s_patience };
            try
            {
                // The status alone decides, so the call returns once the headers are there and the
                // body is not read. Running out of time throws an OperationCanceledException,
                // which gives false.
                using var answer = await client.GetAsync($"https://{host}/{AndroidDevice.MarkerFile}", HttpCompletionOption.ResponseHeadersRead);
                return answer.StatusCode == System.Net.HttpStatusCode.OK;
            }
            catch (Exception exception) when (exception is HttpRequestException or OperationCanceledException or UriFormatException)
            {
                return false;
            }
        });
        download.OnMainThread(_ => Guard.Raise(RequestComplete, download.Result));
    }
}
