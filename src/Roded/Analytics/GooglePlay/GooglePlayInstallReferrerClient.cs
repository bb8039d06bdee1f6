using System;
using System.Collections.Concurrent;
using Engine;
using Engine.Device;
using Engine.Frame;
using Engine.Objects;
using Roded.FrameHooks;
using Roded.Platforms.Plugins;

namespace Roded.Analytics.GooglePlay;

/// <summary>Asks the store once how the game came to be installed, and remembers the answer.</summary>
internal sealed class GooglePlayInstallReferrerClient : IInstallReferrerProxy, IDisposable
{
    private const string s_referrerDetailsJson = nameof(GooglePlayInstallReferrerClient) + "ReferrerDetailsJson";

    // The plug-in answers on a thread of its own.
    private readonly ConcurrentQueue<Action> _queuedActions = new();
    private readonly Plugin _javaObject = Plugin.Create("com.roded.analytics.GooglePlayInstallReferrerClient");

    private bool _isConnecting;

    public GooglePlayInstallReferrerClient()
    {
        _javaObject.Call("setProxy", this);
        Details = Preferences.GetText(s_referrerDetailsJson) is { Length: > 0 } json ? GooglePlayInstallReferrerDetails.Read(json) : null;
        PlayerLoopHooks.AddSubsystem<UpdatePhase>(typeof(GooglePlayInstallReferrerClient), Update);
    }

    public event Action<GooglePlayInstallReferrerDetails> DetailsReceived;

    private GooglePlayInstallReferrerDetails Details { get; set; }

    public void Dispose() => PlayerLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(GooglePlayInstallReferrerClient), Update);

    public void RequestDetails()
    {
        if (Details is not null)
        {
            Guard.Raise(DetailsReceived, Details);
        }
        else if (!_isConnecting && !_javaObject.Call<bool>("isConnected"))
        {
            _isConnecting = true;
            _javaObject.Call("connect");
        }
    }

    public void OnServiceConnected() => Answer(() =>
    {
        EngineLog.Info("InstallReferrerClient.InstallReferrerResponse.OK");
        RefreshReferrerDetails();
        _javaObject.Call("disconnect");
    });

    public void OnServiceDisconnected() => Answer(static () => EngineLog.Info("InstallReferrerClient.InstallReferrerResponse.SERVICE_DISCONNECTED"));

    public void OnServiceUnavailable() => Answer(static () => EngineLog.Warning("InstallReferrerClient.InstallReferrerResponse.SERVICE_UNAVAILABLE"));

    public void OnFeatureUnsupported() => Answer(static () => EngineLog.Info("InstallReferrerClient.InstallReferrerResponse.FEATURE_NOT_SUPPORTED"));

    public void OnDeveloperError() => Answer(static () => EngineLog.Error("InstallReferrerClient.InstallReferrerResponse.DEVELOPER_ERROR"));

    private void Answer(Action then) => _queuedActions.Enqueue(() =>
    {
        _isConnecting = false;
        then();
    });

    private void RefreshReferrerDetails()
    {
        if (!_javaObject.Call<bool>("isConnected") || _javaObject.Call<string>("getReferrerDetailsJSON") is not { Length: > 0 } json)
        {
            return;
        }
        Preferences.SetText(s_referrerDetailsJson, json);
        Details = GooglePlayInstallReferrerDetails.Read(json);
        if (Details is not null)
        {
            Guard.Raise(DetailsReceived, Details);
        }
    }

    private void Update()
    {
        while (_queuedActions.TryDequeue(out var action))
        {
            Guard.Run(action, this);
        }
    }
}
