using System;
using System.Threading.Tasks;
using Engine;

namespace Roded.FrameHooks;

/// <summary>Ends in the game's own thread what other threads work on.</summary>
public static class MainThreadExtensions
{
    /// <summary>
    /// Calls back at once when the work is over, else in the first frame after it. Says whether it succeeded; why not is
    /// in the log by then.
    /// </summary>
    public static void OnMainThread(this Task work, Action<bool> then)
    {
        if (work.IsCompleted)
        {
            Finish(work, then);
            return;
        }
        void Poll()
        {
            if (work.IsCompleted)
            {
                UpdateRunner.UpdateCallback -= Poll;
                Finish(work, then);
            }
        }
        UpdateRunner.UpdateCallback += Poll;
    }

    private static void Finish(Task work, Action<bool> then)
    {
        if (work.Exception is { } exception)
        {
            EngineLog.Exception(exception.InnerException ?? exception);
        }
        then(work.IsCompletedSuccessfully);
    }
}
