using System.Collections.Generic;
using Engine.Frame;
using Roded.Debugging;

namespace Roded.Advertising.Debugging;

/// <summary>Says in words why something was shown or not, in the log and to developers.</summary>
public static class AdvertisementConsole
{
    private const int MostEntries = 200;

    private static readonly Queue<AdvertisementEvent> s_consoleContents = new();

    public enum eLevel
    {
        SUCCESS = 0,
        INFO = 1,
        WARNING = 2,
        ERROR = 3,
    }

    public sealed record AdvertisementEvent(eLevel Level, string Log);

    public static IReadOnlyCollection<AdvertisementEvent> Contents => s_consoleContents;

    public static void LogMessage(eLevel level, string log)
    {
        Devorni.Log("Advertising", log);
        s_consoleContents.Enqueue(new AdvertisementEvent(level, log));
        if (s_consoleContents.Count > MostEntries)
        {
            s_consoleContents.Dequeue();
        }
    }

    public static void ClearConsole() => s_consoleContents.Clear();

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => ClearConsole();
}
