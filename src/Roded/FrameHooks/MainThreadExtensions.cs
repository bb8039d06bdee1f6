using System;
using System.Threading.Tasks;
using Engine;

namespace Roded.FrameHooks;

/// <summary>Takes the results of other threads into the game's own.</summary>
public static class MainThreadExtensions
{
    /// <summary>
    /// Calls back at once if the work is over, or else in the first frame after that, and says whether it has succeeded. An error is in the
    /// log by then.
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
