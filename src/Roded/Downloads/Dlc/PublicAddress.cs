using System;
using Engine.Frame;
using Roded.Networking;

namespace Roded.Downloads.Dlc;

/// <summary>Finds this device's address on the internet, for servers whose signatures are valid for one address only.</summary>
internal static class PublicAddress
{
    private static readonly TimeSpan s_timeBetweenIpAddressUpdates = TimeSpan.FromMinutes(10);

    private static DateTime s_lastIpAddressUpdate;
    private static Action s_getPublicIpAddressSucceeded;
    private static Action<RequestErrorType, int, string> s_getPublicIpAddressFailed;

    /// <summary>Empty before anybody has looked.</summary>
    public static string Known { get; private set; } = "";

    /// <summary>Goes on when it is known; several share one question.</summary>
    public static void Find(string service, Action succeeded, Action<RequestErrorType, int, string> failed)
    {
        if (DateTime.UtcNow - s_lastIpAddressUpdate < s_timeBetweenIpAddressUpdates)
        {
            succeeded();
            return;
        }
        var isAsking = s_getPublicIpAddressSucceeded is not null;
        s_getPublicIpAddressSucceeded += succeeded;
        s_getPublicIpAddressFailed += failed;
        if (!isAsking)
        {
            WebRequest.Get(service, OnAnswer);
        }
    }

    private static void OnAnswer(WebRequest answer)
    {
        var (succeeded, failed) = (s_getPublicIpAddressSucceeded, s_getPublicIpAddressFailed);
        (s_getPublicIpAddressSucceeded, s_getPublicIpAddressFailed) = (null, null);
        if (answer.Result == WebRequestResult.Success)
        {
            (Known, s_lastIpAddressUpdate) = (answer.Text, DateTime.UtcNow);
            Engine.Objects.Guard.Raise(succeeded);
        }
        else
        {
            Engine.Objects.Guard.Raise(failed, listener => listener(RequestErrorType.ServerConnectionError, answer.ResponseCode, "Error obtaining public IP address. " + answer.Error));
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => (Known, s_lastIpAddressUpdate, s_getPublicIpAddressSucceeded, s_getPublicIpAddressFailed) = ("", default, null, null);
}
