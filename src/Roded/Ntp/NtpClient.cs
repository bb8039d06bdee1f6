using System;
using System.Net;
using Roded.Initialization;

namespace Roded.Ntp;

/// <summary>Asks a time server for the time. A second call while a request runs gets the same answer.</summary>
public sealed class NtpClient
{
    private const int AttemptCountMax = 5;

    private Action<DateTime> _responseReceived;
    private Action _timeoutElapsed;
    private NtpClientRequest _activeRequest;
    private IPAddress _lastServer;

    // Until a server answers: without one, the time is asked for again and again.
    private bool _isTold;

    /// <summary>Exactly one of the two is called, in a later frame. The seconds are those that one attempt may take.</summary>
    public void RequestInternetTime(Action<DateTime> onResponse, Action onTimeout, float timeout)
    {
        _responseReceived -= onResponse;
        _responseReceived += onResponse;
        _timeoutElapsed -= onTimeout;
        _timeoutElapsed += onTimeout;
        if (_activeRequest is not null)
        {
            return;
        }
        var settings = FrameworkSettings.Find<NtpSettings>();
        _activeRequest = new NtpClientRequest(settings.Host, settings.Port)
        {
            AttemptCountMax = AttemptCountMax,
            TimeoutDuration = timeout,
            IsTold = _isTold,
            Server = _lastServer,
            ResponseReceived = OnResponseReceived,
            TimeoutElapsed = OnTimeoutElapsed,
        };
        _activeRequest.Send();
    }

    private void OnResponseReceived(NtpClientRequest request)
    {
        (_isTold, _lastServer) = (false, request.Server);
        var heard = _responseReceived;
        Forget();
        heard?.Invoke(request.Result);
    }

    private void OnTimeoutElapsed(NtpClientRequest request)
    {
        _isTold = request.IsTold;
        var heard = _timeoutElapsed;
        Forget();
        heard?.Invoke();
    }

    // Before anybody is called: who asks again in a callback must get a request of its own.
    private void Forget()
    {
        _activeRequest = null;
        _responseReceived = null;
        _timeoutElapsed = null;
    }
}
