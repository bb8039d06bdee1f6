/*
 * Turns problems with the saves into events and keeps them in a static queue. Both LogException
 * overloads end in LogEvent, which adds the event first and then raises EventQueued, so a handler
 * finds it in the queue. Reset empties the queue and drops the handlers before the first scene, so
 * handlers must subscribe after that.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Frame;
using Engine.Objects;
using Roded.Debugging;
using Roded.Saving.Exceptions;

namespace Roded.Saving.Analytics;

/// <summary>
/// LogEvent passes on the name of a member and not its number, so renaming one changes what is
/// reported.
/// </summary>
public enum SavingTelemetryEventType
{
    MismatchedHash = 0,
    MismatchedLegacyHash = 1,
    HashWriteException = 2,
    SaveFileWriteException = 3,
    HashReadException = 4,
    SaveFileReadException = 5,
    ModuleUpdateSuccess = 6,
    ModuleUpdateFailure = 7,
    LegacyLoadingFailure = 8,
}

/// <summary>A problem with the saves, for developers.</summary>
public sealed class TelemetryEvent
{
    public bool IsWhitelistIgnored;
    public string Name = "";
    public Dictionary<string, string> Parameters = [];
}

/// <summary>Collects problems with the saves until telemetry sends them.</summary>
public static class SaveManagerTelemetry
{
    public const string FirstLaunchEvent = "FirstLaunch";

    public static event Action EventQueued;

    public static Queue<TelemetryEvent> QueuedEvents { get; } = new();

    /// <summary>Here there is no cloud of the platform.</summary>
    public static bool CloudEnabled => false;

    public static void LogEvent(string logType, SavingTelemetryEventType eventType, Dictionary<string, string> parameters = null)
    {
        if (!App.IsRunning)
        {
            return;
        }
        // A dictionary that the caller passes is filled further and becomes part of the event, so
        // it must not be used again for another one.
        parameters ??= [];
        (parameters["eventType"], parameters["TYPE"]) = (eventType.ToString(), logType);
        // Events share this name; what happened is told by the parameters "eventType" and "TYPE".
        QueuedEvents.Enqueue(new TelemetryEvent { Name = "DEBUG", IsWhitelistIgnored = true, Parameters = parameters });
        Guard.Raise(EventQueued);
    }

    public static void LogException(string logType, SavingTelemetryEventType eventType, Exception exception)
    {
        // A player's log should tell what became of a save as well.
        Devorni.LogWarning(logType, $"{eventType}: {exception.Message}");
        // The log line above has only the message, while the event carries the full text with the
        // stack trace. When the app isn't running, only the log line remains.
        LogEvent(logType, eventType, new Dictionary<string, string> { ["EXCEPTION"] = exception.ToString() });
    }

    // The problems of an earlier run have been sent.
    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        QueuedEvents.Clear();
        EventQueued = null;
    }

    /// <summary>
    /// Sends both signatures as Base64: the expected one is from the file, the other was computed.
    /// A file without a readable signature shows as "null". Unlike the other overload, this writes
    /// no log line.
    /// </summary>
    public static void LogException(string logType, InvalidSignatureException exception)
    {
        static string Text(byte[] bytes) => bytes is null ? "null" : Convert.ToBase64String(bytes);
        LogEvent(logType, SavingTelemetryEventType.MismatchedHash, new Dictionary<string, string>
        {
            ["expectedSignature"] = Text(exception.ExpectedSignature), ["signature"] = Text(exception.Signature), ["signedData"] = exception.SignedData ?? "null",
        });
    }
}
