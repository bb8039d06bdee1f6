/*
 * Carries commands to a running game over a Unix domain socket and brings the answers back as
 * lines of text. Serve is the game's side: Listen claims the path, then a loop hands one caller at
 * a time to the session. Tell is the sender's side: Connect keeps trying until a game listens,
 * then one command line goes out and the answer is read. Both sides rely on TryConnect, which
 * tells Listen whether another game already holds the path.
 */
using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Net.Sockets;
using System.Threading;
using Engine.Device;

namespace Engine.Driver;

/// <summary>Steers a game through a socket on this machine, one caller after the other, for as long as it runs.</summary>
public static class DriverSocket
{
    private static readonly TimeSpan s_startTime = TimeSpan.FromSeconds(15);

    public static void Serve(DriverSession session, string path)
    {
        using var listener = Listen(path);
        try
        {
            // Without its socket nobody could reach the game any more, so it ends.
            while (!session.HasEnded && File.Exists(path))
            {
                // Waiting at most 50 ms keeps Accept from blocking, so that the session gets its
                // Idle turn and the loop looks again at HasEnded and the file.
                if (!listener.Poll(TimeSpan.FromMilliseconds(50), SelectMode.SelectRead))
                {
                    session.Idle();
                    continue;
                }
                try
                {
                    using var caller = new NetworkStream(listener.Accept(), ownsSocket: true);
                    using var answers = new StreamWriter(caller);
                    session.Serve(new StreamReader(caller), answers);
                }
                catch (IOException)
                {
                    // The caller did not stay for the answer.
                }
            }
        }
        finally
        {
            File.Delete(path);
        }
    }

    /// <summary>Gives one command and writes the answer; true when it was done. A game that just starts is waited for.</summary>
    public static bool Tell(string path, string[] words, TextWriter answer)
    {
        using var stream = Connect(path);
        if (stream is null)
        {
            answer.WriteLine($"failed: no game listens at {path}");
            return false;
        }
        using var commands = new StreamWriter(stream);
        commands.WriteLine(string.Join(' ', words.Select(Words.Quote)));
        // The writer holds the command back in its buffer; without this the game would get nothing
        // while ReadLine waits for an answer.
        commands.Flush();
        using var answers = new StreamReader(stream);
        while (answers.ReadLine() is { } line)
        {
            answer.WriteLine(line);
            // A leading space means that more lines follow. The first line without one ends the
            // answer and decides the result: "failed: ..." gives false, others true. If the stream
            // closes before such a line, "ended" is written and the command counts as done.
            if (!line.StartsWith(' '))
            {
                return !line.StartsWith("failed", StringComparison.Ordinal);
            }
        }
        answer.WriteLine("ended");
        return true;
    }

    private static Socket Listen(string path)
    {
        if (TryConnect(path) is { } other)
        {
            other.Dispose();
            throw new DeviceException($"Another game is steered at {path}.");
        }
        var listener = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            // Bind fails on a path that exists. Only a file of length 0 is removed, which a
            // socket's file has; one with content stays, and Bind's error becomes a
            // DeviceException.
            if (new FileInfo(path) is { Exists: true, Length: 0 })
            {
                // Left over from a game that was killed.
                File.Delete(path);
            }
            listener.Bind(new UnixDomainSocketEndPoint(path));
            listener.Listen();
            return listener;
        }
        catch (Exception exception) when (exception is SocketException or IOException or UnauthorizedAccessException or ArgumentException)
        {
            listener.Dispose();
            throw new DeviceException($"The game can't be steered at {path}: {exception.Message}");
        }
    }

    private static NetworkStream? Connect(string path)
    {
        for (var patience = Stopwatch.StartNew(); patience.Elapsed < s_startTime; Thread.Sleep(100))
        {
            if (TryConnect(path) is { } socket)
            {
                return new NetworkStream(socket, ownsSocket: true);
            }
        }
        return null;
    }

    private static Socket? TryConnect(string path)
    {
        var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            socket.Connect(new UnixDomainSocketEndPoint(path));
            return socket;
        }
        catch (Exception exception) when (exception is SocketException or ArgumentException)
        {
            socket.Dispose();
            return null;
        }
    }
}
