using System;
using Engine.Objects;

namespace Engine.Device;

/// <summary>
/// Decides when the player's progress is saved. Ten seconds after the first change all classes with saved data are asked to
/// write, so that related changes reach the disk together. So a collected treat can't be missing in the world without being
/// counted.
/// </summary>
public static class Saves
{
    /// <summary>A game that is killed loses no more than this.</summary>
    public const double LongestUnsaved = 10;

    private static double s_changedAt = double.NaN;

    /// <summary>Handlers write their changes now, with <see cref="UserFiles.WriteLater(string, byte[], string?)"/>.</summary>
    public static event Action? Writing;

    /// <summary>There is something to write before long.</summary>
    public static void MarkChanged() => s_changedAt = double.IsNaN(s_changedAt) ? Clock.RealTime : s_changedAt;

    /// <summary>Asks everybody now.</summary>
    public static void Write()
    {
        s_changedAt = double.NaN;
        Guard.Raise(Writing);
        Preferences.SaveLater();
    }

    /// <summary>The same, and waits for the disk: nobody may ever come back to the game.</summary>
    public static void WriteNow()
    {
        Write();
        UserFiles.Finish();
    }

    internal static void Update()
    {
        // A slow disk takes one step after the other.
        if (Clock.RealTime - s_changedAt >= LongestUnsaved && !UserFiles.IsWriting)
        {
            Write();
        }
        UserFiles.Update();
    }

    internal static void Reset()
    {
        s_changedAt = double.NaN;
        Writing = null;
    }
}
