using System;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>For tools that build tracks: moves anchors to a place on a path while a key is held.</summary>
public sealed class TrackAttachedAnchorHelper
{
    private readonly Func<KeyStroke, TrackAttachedAnchorPosition> _eventFunction;
    private readonly Action<TrackAttachedAnchor, TrackAttachedAnchorPosition, bool> _appliedFunction;

    /// <param name="shortcutKeyCode">The number of the key that has to be held.</param>
    /// <param name="eventFunction">Finds the place on a path.</param>
    /// <param name="appliedFunction">Moves an anchor there; the last parameter tells whether the key is held.</param>
    /// <param name="functionName">The name in the tool.</param>
    public TrackAttachedAnchorHelper(int shortcutKeyCode, Func<KeyStroke, TrackAttachedAnchorPosition> eventFunction, Action<TrackAttachedAnchor, TrackAttachedAnchorPosition, bool> appliedFunction, string functionName = "")
        => (ShortcutKeyCode, _eventFunction, _appliedFunction, FunctionName) = (shortcutKeyCode, eventFunction, appliedFunction, functionName);

    public int ShortcutKeyCode { get; }

    public string FunctionName { get; }

    public bool IsBeingUsed { get; private set; }

    /// <summary>The place for the anchors; null while the key is up.</summary>
    public TrackAttachedAnchorPosition Output { get; private set; }

    public void ProcessHelperFunction(KeyStroke stroke)
    {
        if (stroke.IsDown && (int)stroke.Key == ShortcutKeyCode && _eventFunction is not null)
        {
            (Output, IsBeingUsed) = (_eventFunction(stroke), true);
        }
    }

    public void CheckFunctionRelease(KeyStroke stroke)
    {
        if (!stroke.IsDown && (int)stroke.Key == ShortcutKeyCode)
        {
            (Output, IsBeingUsed) = (null, false);
        }
    }

    public void ApplyFunction(TrackAttachedAnchor anchor)
    {
        if (Alive(anchor))
        {
            _appliedFunction?.Invoke(anchor, Output, IsBeingUsed);
        }
    }
}
