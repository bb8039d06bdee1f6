using System;
using System.IO;
using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Engine.Device;

/// <summary>Brings the running game to the front when it is started again. A second game would overwrite the saves of the first.</summary>
public static class SecondStart
{
    private const int Patience = 2000;

    private static CancellationTokenSource s_end = new();
    private static volatile bool s_isAsked;

    /// <summary>Asks the game that holds the saves in a folder to show itself; false when none answers.</summary>
    public static bool ShowFirst(string userFolder)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameOf(userFolder), PipeDirection.Out, PipeOptions.CurrentUserOnly);
            pipe.Connect(Patience);
            return true;
        }
        catch (Exception exception) when (exception is IOException or TimeoutException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Whether the game was started again since the last call.</summary>
    internal static bool TakeQuestion()
    {
        var isAsked = s_isAsked;
        s_isAsked = false;
        return isAsked;
    }

    internal static void Listen()
    {
        s_end = new CancellationTokenSource();
        _ = Listen(NameOf(App.Options.UserFolder), s_end.Token);
    }

    internal static void Stop() => s_end.Cancel();

    private static async Task Listen(string name, CancellationToken end)
    {
        try
        {
            while (!end.IsCancellationRequested)
            {
                using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
                await pipe.WaitForConnectionAsync(end).ConfigureAwait(false);
                s_isAsked = true;
            }
        }
        catch (Exception exception) when (exception is IOException or OperationCanceledException or UnauthorizedAccessException)
        {
            // Without the pipe a second start only says that the game runs already.
        }
    }

    // Names of pipes are short, and have no slashes.
    private static string NameOf(string userFolder)
        => "hound-squad-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.TrimEndingDirectorySeparator(Path.GetFullPath(userFolder)))))[..16];
}
