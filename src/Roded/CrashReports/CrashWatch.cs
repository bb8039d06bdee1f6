using System;
using System.Collections.Concurrent;
using System.Globalization;
using System.IO;
using System.Text;
using System.Threading;
using Engine;
using Engine.Device;
using Engine.Frame;

namespace Roded.CrashReports;

/// <summary>
/// Makes sure that there is a report after every crash. If the game can still write one, it does. For other ends, such as a kill or a
/// failing driver, it keeps notes in a file while it runs, and deletes that at a normal end: notes that are there at the start become
/// the report.
/// </summary>
public static class CrashWatch
{
    internal const string StoodStill = "The game stood still for";

    private const string TrailFile = "Trail.txt";

    private const int SecondsBetweenTrails = 10;
    private const int SecondsOfAHang = 10;
    private const int FaultsOfOneKind = 3;

    private static readonly ConcurrentDictionary<string, int> s_faults = [];
    private static readonly Lock s_trail = new();
    private static CancellationTokenSource s_run;
    private static bool s_hasReportedFault;

    public static void Begin()
    {
        End();
        CrashReport.Prepare();
        s_faults.Clear();
        s_hasReportedFault = false;
        TakeOldTrail();
        EngineLog.Default.Heard += Hear;
        AppDomain.CurrentDomain.UnhandledException += OnUnhandledException;
        s_run = new CancellationTokenSource();
        new Thread(Watch) { IsBackground = true, Name = nameof(CrashWatch), Priority = ThreadPriority.BelowNormal }.Start(s_run.Token);
        // Objects that end may break as well, so this is the very last.
        App.WriteLast(static () =>
        {
            if (App.IsQuitting)
            {
                End();
            }
        });
    }

    private static void End()
    {
        if (s_run is null)
        {
            return;
        }
        lock (s_trail)
        {
            s_run.Cancel();
            s_run = null;
            Try(static () => File.Delete(CrashReport.PathOf(TrailFile)));
        }
        EngineLog.Default.Heard -= Hear;
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandledException;
    }

    private static void TakeOldTrail() => Try(static () =>
    {
        var trail = CrashReport.PathOf(TrailFile);
        if (File.Exists(trail))
        {
            CrashReport.Write(File.ReadAllText(trail));
            File.Delete(trail);
        }
    });

    private static void Watch(object run)
    {
        var stopped = ((CancellationToken)run).WaitHandle;
        var (frame, seconds) = (-1L, 0);
        for (var i = 0; ; i++)
        {
            // Counted, not timed: a machine that slept hasn't hung.
            (frame, seconds) = FrameWatch.IsInFrame && FrameWatch.Frames == frame ? (frame, seconds + 1) : (FrameWatch.Frames, 0);
            if (i % SecondsBetweenTrails == 0 || seconds == SecondsOfAHang)
            {
                var text = CrashReport.Compose(seconds >= SecondsOfAHang
                    ? string.Create(CultureInfo.InvariantCulture, $"{StoodStill} {seconds} seconds or more, and was ended from outside.")
                    : "The game was ended from outside, or the machine or a driver failed: it could not say anything itself.");
                lock (s_trail)
                {
                    if (stopped.WaitOne(0))
                    {
                        return;
                    }
                    Try(() =>
                    {
                        Directory.CreateDirectory(CrashReport.PathOf(""));
                        // The game may be killed while it writes, and then the older notes must still be whole.
                        UserFiles.Replace(CrashReport.PathOf(TrailFile), Encoding.UTF8.GetBytes(text));
                    });
                }
            }
            if (stopped.WaitOne(1000))
            {
                return;
            }
        }
    }

    private static void OnUnhandledException(object sender, UnhandledExceptionEventArgs what)
    {
        CrashReport.Write(CrashReport.Compose(what.ExceptionObject.ToString()));
        End();
    }

    // An exception that comes again and again is worth a report, even if the game goes on.
    private static void Hear(LogType type, string tag, string message)
    {
        CrashReport.Hear(type, tag, message);
        if (type != LogType.Exception || s_hasReportedFault || s_faults.AddOrUpdate(message, 1, static (_, count) => count + 1) < FaultsOfOneKind)
        {
            return;
        }
        s_hasReportedFault = true;
        CrashReport.Write(CrashReport.Compose($"The same fault came {FaultsOfOneKind} times. The game went on.\n{message}"));
    }

    private static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Without a disk there are no reports; the saves tell of it already.
        }
    }
}
