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
    private static TaskCompletionSource? s_question;

    /// <summary>Asks the game that holds the saves in a folder to show itself; false when none does, as one that is just ending.</summary>
    public static bool ShowFirst(string userFolder)
    {
        try
        {
            using var patience = new CancellationTokenSource(Patience);
            using var pipe = new NamedPipeClientStream(".", NameOf(userFolder), PipeDirection.In, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            pipe.Connect(Patience);
            return pipe.ReadAsync(new byte[1], patience.Token).AsTask().GetAwaiter().GetResult() == 1;
        }
        catch (Exception exception) when (exception is IOException or TimeoutException or OperationCanceledException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Whether the game was started again since the last call. The second start learns that its question was taken, and ends.</summary>
    internal static bool TakeQuestion() => Interlocked.Exchange(ref s_question, null)?.TrySetResult() == true;

    internal static void Listen()
    {
        (s_end, s_question) = (new CancellationTokenSource(), null);
        _ = Listen(NameOf(App.Options.UserFolder), s_end.Token);
    }

    internal static void Stop() => s_end.Cancel();

    private static async Task Listen(string name, CancellationToken end)
    {
        try
        {
            while (!end.IsCancellationRequested)
            {
                using var pipe = new NamedPipeServerStream(name, PipeDirection.Out, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
                await pipe.WaitForConnectionAsync(end).ConfigureAwait(false);
                var question = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
                s_question = question;
                await question.Task.WaitAsync(end).ConfigureAwait(false);
                await Answer(pipe, end).ConfigureAwait(false);
            }
        }
        catch (Exception exception) when (exception is IOException or OperationCanceledException or UnauthorizedAccessException)
        {
            // Without the pipe a second start only says that the game runs already.
        }
    }

    private static async Task Answer(NamedPipeServerStream pipe, CancellationToken end)
    {
        try
        {
            await pipe.WriteAsync(new byte[1], end).ConfigureAwait(false);
        }
        catch (IOException)
        {
            // It has lost its patience, and asks again.
        }
    }

    // Names of pipes are short, and have no slashes.
    private static string NameOf(string userFolder)
        => "hound-squad-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.TrimEndingDirectorySeparator(Path.GetFullPath(userFolder)))))[..16];
}
