using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Threading;
using Roded.Ntp;

namespace Roded.Tests.Ntp;

/// <summary>Asks a server that may be slow, confused or silent, and always hears how it went.</summary>
public sealed class NtpClientTests : RodedTest
{
    private static readonly DateTime s_time = new(2022, 4, 1, 0, 0, 0, 500, DateTimeKind.Utc);

    private readonly TimeServer _server = new();
    private readonly NtpClient _client = new();
    private readonly List<DateTime> _answers = [];
    private int _failures;

    public NtpClientTests()
    {
        Write("Initialization/Time.asset.json", _server.Settings);
        WriteFrameworkSettings("Initialization/Time");
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(300)]
    public void Whoever_asks_meanwhile_shares_the_answer(int delay)
    {
        (_server.Time, _server.Delay) = (s_time, TimeSpan.FromMilliseconds(delay));
        var others = 0;
        Ask();
        Ask();
        _client.RequestInternetTime(_ => others++, null, 1);
        RunUntilTold();
        Assert.Equal([s_time], _answers);
        Assert.Equal((1, 0), (others, _failures));
        Assert.Equal(48, _server.LastQuestion.Length);
        Assert.Equal([0x23], _server.LastQuestion.AsSpan().TrimEnd((byte)0).ToArray());
    }

    [Fact]
    public void A_silent_server_is_given_up_after_five_attempts()
    {
        Ask();
        var seconds = RunUntilTold();
        Assert.Equal((0, 1), (_answers.Count, _failures));
        // Each attempt has a second, which begins again with each of its three steps.
        Assert.InRange(seconds, 5, 20);
        Assert.InRange(_server.QuestionCount, 1, 10);

        // And it may be asked again.
        _server.Time = s_time;
        Ask();
        RunUntilTold();
        Assert.Equal([s_time], _answers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_server_without_a_time_is_given_up_at_once(bool saysSo)
    {
        (_server.Time, _server.Stratum) = saysSo ? (s_time, (byte)0) : (DateTime.MinValue, (byte)1);
        Ask();
        Assert.InRange(RunUntilTold(), 0, 4);
        Assert.Equal((0, 1), (_answers.Count, _failures));
        Assert.InRange(_server.QuestionCount, 5, 10);
    }

    [Fact]
    public void The_log_hears_once_of_a_server_out_of_reach()
    {
        // No single machine has this address.
        Write("Initialization/Time.asset.json", _server.Settings.Replace("127.0.0.1", "255.255.255.255", StringComparison.Ordinal));
        for (var i = 0; i < 2; i++)
        {
            Ask();
            RunUntilTold();
        }
        Assert.Equal(2, _failures);
        Assert.Contains("Cannot connect to server", Assert.Single(Complaints), StringComparison.Ordinal);
    }

    [Fact]
    public void A_datagram_keeps_its_bits_apart()
    {
        var datagram = new NtpDatagram(new byte[48]) { LeapIndicator = LeapSecondIndicator.Reserved, CurrentVersion = NtpVersion.V4, CurrentMode = NtpMode.Server };
        Assert.Equal(0xE4, datagram.Bytes[0]);
        datagram.LeapIndicator = LeapSecondIndicator.NoWarning;
        Assert.Equal((NtpVersion.V4, NtpMode.Server), (datagram.CurrentVersion, datagram.CurrentMode));
        Assert.Throws<ArgumentException>("bytes", () => new NtpDatagram(new byte[47]));
    }

    private void Ask() => _client.RequestInternetTime(_answers.Add, OnFailed, 1);

    private void OnFailed() => _failures++;

    // Game time runs as fast as the server's; the seconds that passed.
    private float RunUntilTold()
    {
        var (told, watch, frames) = (_answers.Count + _failures, Stopwatch.StartNew(), 0);
        while (_answers.Count + _failures == told && watch.Elapsed < TimeSpan.FromSeconds(30))
        {
            Frames(1);
            frames++;
            // Nobody waits for a server that says nothing.
            Thread.Sleep(_server.Time is null ? 1 : 16);
        }
        return frames / 60f;
    }
}
