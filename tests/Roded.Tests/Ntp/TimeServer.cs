using System;
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Roded.Tests.Ntp;

/// <summary>A time server on this machine that does as it is told: answers, late or with nonsense, or not at all.</summary>
internal sealed class TimeServer : IDisposable
{
    private readonly UdpClient _socket = new(new IPEndPoint(IPAddress.Loopback, 0));

    public TimeServer() => Task.Run(Serve);

    public int Port => ((IPEndPoint)_socket.Client.LocalEndPoint).Port;

    /// <summary>Null for none. The earliest date is answered as zero, as by a server that has no time yet.</summary>
    public DateTime? Time { get; set; }

    public TimeSpan Delay { get; set; }

    /// <summary>0 for a server that refuses.</summary>
    public byte Stratum { get; set; } = 1;

    /// <summary>The next answer is wrong by so much.</summary>
    public TimeSpan Lie { get; set; }

    public byte[] LastQuestion { get; private set; }

    public int QuestionCount;

    /// <summary>Settings that make the game ask this server.</summary>
    public string Settings => $$"""{ "type": "NtpSettings", "_host": "127.0.0.1", "_port": {{Port}} }""";

    public void Dispose() => _socket.Dispose();

    private async Task Serve()
    {
        while (true)
        {
            UdpReceiveResult question;
            try
            {
                question = await _socket.ReceiveAsync();
            }
            catch (Exception exception) when (exception is ObjectDisposedException or SocketException)
            {
                return;
            }
            LastQuestion = question.Buffer;
            Interlocked.Increment(ref QuestionCount);
            if (Time + Lie is { } time)
            {
                Lie = default;
                await Task.Delay(Delay);
                var answer = new byte[48];
                (answer[0], answer[1]) = (0x24, Stratum);
                var seconds = time == DateTime.MinValue ? 0 : (time - new DateTime(1900, 1, 1)).TotalSeconds;
                BinaryPrimitives.WriteUInt32BigEndian(answer.AsSpan(40), (uint)seconds);
                BinaryPrimitives.WriteUInt32BigEndian(answer.AsSpan(44), (uint)((seconds - Math.Floor(seconds)) * (1L << 32)));
                await _socket.SendAsync(answer, question.RemoteEndPoint);
            }
        }
    }
}
