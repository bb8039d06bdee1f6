using System;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Engine.Frame;
using Newtonsoft.Json;
using Roded.Networking;
using Roded.Ntp;
using Roded.Platforms;
using Roded.Projects;
using Roded.Services;

namespace Roded.Downloads.Dlc;

/// <summary>Where packs lie: any server that gives out files, in a folder for each build of the game.</summary>
internal static class PackServer
{
    public const string ManifestName = "DLCManifest.json";

    private const int HoursOfValidity = 1;

    private static Known s_last = new(null, null);

    private sealed record Known(string Signed, DLCManifestData List);

    /// <summary>The version of the game and its number: packs are made for one of them.</summary>
    public static string Build
    {
        get
        {
            var application = CoreServices.Get<IApplicationService>();
            return $"{application?.Version ?? App.Options.Version}/{(application?.Revision ?? "0").Split('.')[0]}";
        }
    }

    /// <summary>Null when there is no server. It can hold a secret, so nobody writes it down.</summary>
    public static string AddressOf(string name, IDLCService service)
    {
        if (string.IsNullOrEmpty(service.Configuration.GetDownloadHost()))
        {
            return null;
        }
        var host = service.Configuration.GetDownloadHost().Replace("{0}", RodedProjectSettings.Settings?.ProjectShortCode.ToLowerInvariant(), StringComparison.Ordinal);
        return WebRequest.MakeAddress(host, GenerateUriPath(name, service));
    }

    /// <summary>Asks the server for its list of packs. The answer must be signed, for this very build, and no older than the newest one known.</summary>
    /// <param name="completed">Is told the signed text, or the error.</param>
    public static void GetManifest(IDLCService service, Action<string> completed, Action<RequestErrorType, int, string> failed)
        => WebRequest.Get(AddressOf(ManifestName, service), answer =>
        {
            if (answer.Result != WebRequestResult.Success)
            {
                failed(RequestErrorType.ServerConnectionError, answer.ResponseCode, answer.Error);
            }
            else if (Read(answer.Text) is not { } list || list.Build != Build)
            {
                failed(RequestErrorType.InvalidHash, answer.ResponseCode, "The list of packs is not signed for this build.");
            }
            else if (service.GeneratedDLCManifest.Data is { } known && known.Build == Build && string.CompareOrdinal(list.Published, known.Published) < 0)
            {
                failed(RequestErrorType.InvalidHash, answer.ResponseCode, "A newer list of packs has replaced this one.");
            }
            else
            {
                completed(answer.Text);
            }
        });

    /// <summary>The list in a signed text; null if the signature isn't ours or the text can't be read. It must not be changed.</summary>
    public static DLCManifestData Read(string signed)
    {
        // Nearly all packs come with the same list, so the last one is kept.
        var last = s_last;
        if (last.Signed == signed)
        {
            return last.List;
        }
        try
        {
            var list = Signed.Read(signed) is { } text ? DLCManifestData.Read(Encoding.UTF8.GetBytes(text)) : null;
            s_last = new Known(signed, list);
            return list;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    // Another run may have another key.
    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => s_last = new Known(null, null);

    // If the server needs it, the path is signed with a key that both know, which is valid for an hour.
    private static string GenerateUriPath(string name, IDLCService service)
    {
        var path = $"/live/{Build}/{name}";
        var key = service.Configuration.GetDownloadApiKey() is { Length: > 0 } own ? own : IfAlive(service.GetSettings())?.GetDownloadApiKey();
        if (string.IsNullOrEmpty(key))
        {
            return path[1..];
        }
        var expiry = new DateTimeOffset(ValidatedTime.UtcTime).AddHours(HoursOfValidity).ToUnixTimeSeconds();
        var address = service.Configuration.GetUseIpValidation() ? PublicAddress.Known : "";
        var text = string.Create(CultureInfo.InvariantCulture, $"{key}{path}{expiry}{address}").Trim();
        var token = Convert.ToBase64String(SHA256.HashData(Encoding.UTF8.GetBytes(text))).Replace('+', '-').Replace('/', '_').TrimEnd('=');
        return string.Create(CultureInfo.InvariantCulture, $"vcdn_token={token}&expires={expiry}{path}");
    }
}
