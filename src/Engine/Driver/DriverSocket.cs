using System;
using System.IO;
using System.Linq;
using System.Net.Sockets;

namespace Engine.Driver;

/// <summary>Steers a game through a socket on this machine, one caller after the other, for as long as it runs.</summary>
public static class DriverSocket
{
    public static void Serve(DriverSession session, string path)
    {
        if (new FileInfo(path) is { Exists: true, Length: 0 })
        {
            // Left over from a game that was killed.
            File.Delete(path);
        }
        using var listener = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        listener.Bind(new UnixDomainSocketEndPoint(path));
        listener.Listen();
        try
        {
            while (!session.HasEnded)
            {
                if (!listener.Poll(TimeSpan.FromMilliseconds(50), SelectMode.SelectRead))
                {
                    session.Idle();
                    continue;
                }
                using var caller = new NetworkStream(listener.Accept(), ownsSocket: true);
                using var answers = new StreamWriter(caller);
                session.Serve(new StreamReader(caller), answers);
            }
        }
        finally
        {
            File.Delete(path);
        }
    }

    /// <summary>Gives one command and writes the answer; true when it was done.</summary>
    public static bool Tell(string path, string[] words, TextWriter answer)
    {
        using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            socket.Connect(new UnixDomainSocketEndPoint(path));
        }
        catch (SocketException exception)
        {
            answer.WriteLine($"failed: no game listens at {path}: {exception.Message}");
            return false;
        }
        using var stream = new NetworkStream(socket);
        using var commands = new StreamWriter(stream);
        commands.WriteLine(string.Join(' ', words.Select(Words.Quote)));
        commands.Flush();
        using var answers = new StreamReader(stream);
        while (answers.ReadLine() is { } line)
        {
            answer.WriteLine(line);
            if (!line.StartsWith(' '))
            {
                return !line.StartsWith("failed", StringComparison.Ordinal);
            }
        }
        answer.WriteLine("ended");
        return true;
    }
}
