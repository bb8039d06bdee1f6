using System.Collections;
using Engine.Objects;

namespace Roded.Pausing;

/// <summary>Lets a routine wait for as long as the game is paused: <c>yield return new WaitIfPaused()</c>.</summary>
public sealed class WaitIfPaused(bool waitForEndOfFrame = false) : IEnumerator
{
    public object Current => waitForEndOfFrame ? new WaitEndOfFrame() : null;

    public bool MoveNext() => ShouldKeepWaiting();

    public void Reset()
    {
    }

    private static bool ShouldKeepWaiting() => PauseManager.Existing is { IsPaused: true };
}
