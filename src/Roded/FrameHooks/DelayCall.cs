using System;
using System.Collections.Generic;
using Engine;
using Engine.Frame;
using Engine.Objects;
using Roded.Debugging;

namespace Roded.FrameHooks;

/// <summary>Calls back a frame later, or after some seconds of game time.</summary>
public static class DelayCall
{
    private static readonly List<TimeDelayedCall> s_timeDelayedCalls = new(5);

    private static bool s_delayedSubscribed;
    private static List<Action> s_delayedInvoke = [];
    private static List<Action> s_queuedDelayedInvoke = [];
    private static bool s_subscribed;
    private static bool s_timedCallsUpdateSubscribed;

    /// <summary>
    /// Calls back at the end of the next frame's updates, or a frame later if this frame's updates are over. When a callback throws, those
    /// after it in the same frame are dropped.
    /// </summary>
    public static void ByOneFrame(Action callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        s_queuedDelayedInvoke.Add(callback);
        s_delayedSubscribed = true;
        Subscribe();
    }

    /// <summary>The id cancels the call, and so does the tag, if there is one.</summary>
    public static int BySeconds(float length, Action callback, string tag = null)
    {
        var call = new TimeDelayedCall(length, callback, tag);
        var slot = s_timeDelayedCalls.FindIndex(static old => old.IsComplete);
        if (slot >= 0)
        {
            s_timeDelayedCalls[slot] = call;
        }
        else
        {
            s_timeDelayedCalls.Add(call);
        }
        s_timedCallsUpdateSubscribed = true;
        Subscribe();
        return call.ID;
    }

    /// <summary>False when the call has run already.</summary>
    public static bool CancelWithID(int callID) => Cancel(call => call.ID == callID);

    /// <summary>Cancels all that have the tag; false when there was none.</summary>
    public static bool CancelWithTag(string tag) => !string.IsNullOrEmpty(tag) && Cancel(call => call.Tag == tag);

    private static bool Cancel(Predicate<TimeDelayedCall> isMeant)
    {
        var isFound = false;
        for (var i = 0; i < s_timeDelayedCalls.Count; i++)
        {
            if (!s_timeDelayedCalls[i].IsComplete && isMeant(s_timeDelayedCalls[i]))
            {
                s_timeDelayedCalls[i] = new TimeDelayedCall { IsComplete = true };
                isFound = true;
            }
        }
        return isFound;
    }

    private static void Subscribe()
    {
        if (!s_subscribed)
        {
            s_subscribed = true;
            PlayerLoopHooks.AddSubsystem<UpdatePhase>(typeof(DelayCall), Update);
        }
    }

    private static void Update()
    {
        if (s_timedCallsUpdateSubscribed)
        {
            RunTimedCalls();
        }
        if (s_delayedSubscribed)
        {
            RunOneFrameCalls();
        }
        if (!s_timedCallsUpdateSubscribed && !s_delayedSubscribed)
        {
            s_subscribed = false;
            PlayerLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(DelayCall));
        }
    }

    private static void RunTimedCalls()
    {
        var sawCall = false;
        // A callback may add calls behind this one; they are ticked too.
        for (var i = 0; i < s_timeDelayedCalls.Count; i++)
        {
            var call = s_timeDelayedCalls[i];
            if (!call.IsComplete)
            {
                sawCall = true;
                call.Tick(Clock.Delta);
                // The callback may have cancelled its own call and got the free place for a new one.
                if (s_timeDelayedCalls[i].ID == call.ID)
                {
                    s_timeDelayedCalls[i] = call;
                }
            }
        }
        s_timedCallsUpdateSubscribed = sawCall;
    }

    private static void RunOneFrameCalls()
    {
        foreach (var callback in s_delayedInvoke)
        {
            try
            {
                callback();
            }
            catch (Exception exception)
            {
                Report(callback, exception);
                break;
            }
        }
        s_delayedInvoke.Clear();
        (s_delayedInvoke, s_queuedDelayedInvoke) = (s_queuedDelayedInvoke, s_delayedInvoke);
        s_delayedSubscribed = s_delayedInvoke.Count > 0;
    }

    private static void Report(Action callback, Exception exception)
    {
        if (callback.Target is EngineObject target && !Alive(target))
        {
            EngineLog.Error($"The scene object assigned to '{callback.Method.DeclaringType?.Name}:{callback.Method.Name}' Delayed call has been destroyed. "
                + "Make sure you cancel any requests that you don't need before cleaning up.");
        }
        else
        {
            EngineLog.Exception(exception, callback.Target);
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        s_timeDelayedCalls.Clear();
        s_delayedInvoke.Clear();
        s_queuedDelayedInvoke.Clear();
        s_subscribed = s_delayedSubscribed = s_timedCallsUpdateSubscribed = false;
    }

    private struct TimeDelayedCall
    {
        private static ushort s_nextID;

        private readonly string _targetName;
        private Action _callback;

        public TimeDelayedCall(float seconds, Action callback, string tag)
        {
            SecondsRemaining = seconds;
            ID = GetNextID();
            Tag = tag;
            _callback = callback;
            _targetName = BuildInfo.IsDevelopmentBuild && callback is not null
                ? $"{callback.Target ?? "Static"}:{callback.Method.DeclaringType?.Name}:{callback.Method.Name}()"
                : "[Non-Debug Build]";
        }

        public float SecondsRemaining { get; private set; }

        /// <summary>Ran, failed or was cancelled: its place is free.</summary>
        public bool IsComplete { get; set; }

        public int ID { get; }

        public string Tag { get; }

        public void Tick(float delta)
        {
            SecondsRemaining -= delta;
            if (SecondsRemaining > 0)
            {
                return;
            }
            try
            {
                _callback?.Invoke();
            }
            catch (Exception exception)
            {
                EngineLog.Error($"Unable to invoke delayed call '{_targetName}' as an exception was thrown.");
                EngineLog.Exception(exception);
            }
            _callback = null;
            IsComplete = true;
        }

        // 0 names no call.
        private static ushort GetNextID() => s_nextID = s_nextID == ushort.MaxValue ? (ushort)1 : (ushort)(s_nextID + 1);
    }
}
