using System;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;
using Roded.Debugging;
using Roded.FrameHooks;
using Timer = Roded.Utilities.Timer;

namespace Roded.Ntp;

/// <summary>
/// A request to a time server, which is repeated as long as attempts are left. The network uses threads of its own, but the result comes
/// once, on the game's thread.
/// </summary>
public sealed class NtpClientRequest
{
    private const int FarthestServer = 15;

    private static readonly DateTime s_firstDay = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly object _gate = new();
    private readonly string _hostName;
    private readonly int _port;
    private readonly Timer _timer = new();

    // Closes whatever is still open, once the outcome is known.
    private CancellationTokenSource _open = new();
    private IPAddress[] _ipAddresses;
    private int _attemptCount;
    private bool _isRequestActive;
    private bool _didReceiveResponse;
    private bool _didTimeoutOccur;

    // The error of the network's thread, to be logged on the game's.
    private string _warning;

    public NtpClientRequest(string hostName, int port)
    {
        (_hostName, _port) = (hostName, port);
        _timer.OnDone = () => Fail(_attemptCount);
    }

    public int AttemptCountMax { get; set; }

    /// <summary>Seconds that each step of an attempt may take.</summary>
    public float TimeoutDuration { get; set; }

    public Action<NtpClientRequest> ResponseReceived { get; set; }

    /// <summary>The log has been told that the server can't be reached, which it needn't read again with each attempt.</summary>
    public bool IsTold { get; set; }

    /// <summary>Who answered the last time, and is asked last now: another one may know better.</summary>
    public IPAddress Server { get; set; }

    /// <summary>Raised when all attempts have failed.</summary>
    public Action<NtpClientRequest> TimeoutElapsed { get; set; }

    /// <summary>The server's time, in UTC.</summary>
    public DateTime Result { get; private set; }

    public void Send()
    {
        lock (_gate)
        {
            if (_isRequestActive)
            {
                return;
            }
            Stop();
            _isRequestActive = true;
            UpdateRunner.UpdateCallback += Poll;
            _timer.Start(TimeoutDuration);
            var (attempt, open) = (_attemptCount, _open.Token);
            Task.Run(() => Ask(attempt, open), CancellationToken.None);
        }
    }

    private void Stop()
    {
        UpdateRunner.UpdateCallback -= Poll;
        _isRequestActive = _didReceiveResponse = _didTimeoutOccur = false;
        _timer.Stop();
    }

    private void Poll()
    {
        if (Interlocked.Exchange(ref _warning, null) is { } warning && !IsTold)
        {
            IsTold = true;
            Devorni.LogWarning(warning);
        }
        Action<NtpClientRequest> outcome;
        lock (_gate)
        {
            // An answer that came in the last moment still counts.
            if (!_didReceiveResponse)
            {
                _timer.Update();
            }
            if (!_didReceiveResponse && !_didTimeoutOccur)
            {
                return;
            }
            outcome = _didReceiveResponse ? ResponseReceived : TimeoutElapsed;
            Stop();
            ResponseReceived = TimeoutElapsed = null;
            _attemptCount = 0;
            _open.Cancel();
            _open = new CancellationTokenSource();
        }
        outcome?.Invoke(this);
    }

    private async Task Ask(int attempt, CancellationToken open)
    {
        try
        {
            if (_ipAddresses is null)
            {
                _ipAddresses = [.. (await Dns.GetHostAddressesAsync(_hostName, open)).OrderBy(address => address.Equals(Server))];
                RestartTimer(attempt);
            }
            if (_ipAddresses.Length == 0)
            {
                Fail(attempt);
                return;
            }
            var address = _ipAddresses[attempt % _ipAddresses.Length];
            using var socket = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
            await socket.ConnectAsync(address, _port, open);
            var datagram = new NtpDatagram(NtpMode.Client, NtpVersion.V4, LeapSecondIndicator.NoWarning);
            // Twice, since either may get lost.
            for (var i = 0; i < 2; i++)
            {
                await socket.SendAsync(datagram.Bytes, open);
                RestartTimer(attempt);
            }
            await Hear(socket, address, datagram, attempt, open);
        }
        catch (OperationCanceledException)
        {
            // Another attempt was luckier.
        }
        catch (SocketException)
        {
            // The timer ends this attempt, so that the next one finds the network a moment later.
            Volatile.Write(ref _warning, _ipAddresses is null
                ? "NtpClientRequest.OnHostEntryReceived: Caught SocketException. Cannot connect to server."
                : "NtpClientRequest.SendRequest: Caught SocketException. Cannot connect to server.");
        }
        catch (Exception exception)
        {
            Devorni.LogError($"{nameof(NtpClientRequest)}: {exception}");
        }
    }

    private async Task Hear(Socket socket, IPAddress address, NtpDatagram datagram, int attempt, CancellationToken open)
    {
        try
        {
            await socket.ReceiveAsync(datagram.Bytes, open);
        }
        catch (SocketException)
        {
            Fail(attempt);
            return;
        }
        // The standard's words for a clock that isn't set, and for a refusal.
        if (datagram.CurrentMode != NtpMode.Server || datagram.LeapIndicator == LeapSecondIndicator.Reserved || datagram.Stratum is 0 or > FarthestServer || datagram.TransmitTimestamp is not (> 0 and var milliseconds))
        {
            Fail(attempt);
            return;
        }
        lock (_gate)
        {
            if (!open.IsCancellationRequested)
            {
                (Result, Server) = (s_firstDay.AddMilliseconds(milliseconds), address);
                _didReceiveResponse = true;
            }
        }
    }

    // An attempt that was given up before must not end the current one.
    private void Fail(int attempt)
    {
        lock (_gate)
        {
            if (attempt != _attemptCount || !_isRequestActive || _didReceiveResponse)
            {
                return;
            }
            _isRequestActive = false;
            if (++_attemptCount < AttemptCountMax)
            {
                Send();
            }
            else
            {
                _didTimeoutOccur = true;
            }
        }
    }

    private void RestartTimer(int attempt)
    {
        lock (_gate)
        {
            if (attempt == _attemptCount && _isRequestActive)
            {
                _timer.Restart();
            }
        }
    }
}
