/*
 * Holds the shared answer to whether this machine is internal, joining the device's own check with
 * a remembered network result. UpdateStatus starts at most one request at a time, and
 * OnRequestComplete stores its outcome and tells the listeners. Once the network result is true,
 * no further request is sent until Reset.
 */
using System;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Authentication.Legacy;

/// <summary>Whether the machine is one of our own, by its file and by its network.</summary>
public static class Device
{
    private static IDevice s_currentDevice = new AndroidDevice();
    private static bool s_isConnectedToInternalNetwork;
    private static NetworkFileRequest s_fileRequest;

    /// <summary>A look at the network is over, or was not needed.</summary>
    public static event Action FileRequestComplete;

    public static bool IsInternal
    {
        get => s_currentDevice is { } device && (device.IsInternal || (device.UseNetworkValidation && s_isConnectedToInternalNetwork));
        set => s_currentDevice?.IsInternal = value;
    }

    public static void UpdateStatus()
    {
        if (s_currentDevice is not { } device)
        {
            return;
        }
        LogStatus();
        // A request is under way, and its completion will answer this call too.
        if (s_fileRequest is not null)
        {
            return;
        }
        if (s_isConnectedToInternalNetwork || !device.UseNetworkValidation)
        {
            Guard.Raise(FileRequestComplete);
            return;
        }
        // Stored and subscribed before Send, which can report its result before it returns.
        // Assigning the field afterwards would refill what OnRequestComplete had cleared and block
        // later looks.
        s_fileRequest = new NetworkFileRequest();
        s_fileRequest.RequestComplete += OnRequestComplete;
        s_fileRequest.Send();
    }

    private static void OnRequestComplete(bool isOurs)
    {
        LogStatus();
        // Cleared before the event, so that a listener may call UpdateStatus again from its
        // handler.
        s_fileRequest = null;
        s_isConnectedToInternalNetwork = isOurs;
        Guard.Raise(FileRequestComplete);
    }

    private static void LogStatus() => s_currentDevice.Log($"Internal - Device: {s_currentDevice.IsInternal}, Network: {s_isConnectedToInternalNetwork}");

    /// <summary>
    /// Drops the subscribers too, so listeners must subscribe after this has run.
    /// </summary>
    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset()
    {
        s_currentDevice = new AndroidDevice();
        (s_isConnectedToInternalNetwork, s_fileRequest, FileRequestComplete) = (false, null, null);
    }
}
