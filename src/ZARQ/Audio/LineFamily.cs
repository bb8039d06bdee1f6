using System;
using System.Linq;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio.Voiceovers.Assets;

namespace ZARQ.Audio;

/// <summary>
/// One of several lines that mean the same: one that the pup at work says itself, if there is any, and never the same words
/// twice in a row or within a while. When all have been heard, nobody says anything.
/// </summary>
internal sealed class LineFamily : RandomVoiceover
{
    private string _last = "";

    /// <summary>Its name as keys have it, "DORVO"; empty before the first.</summary>
    public static string PupAtWork { get; set; } = "";

    /// <summary>Seconds until the same words may come again.</summary>
    [Authored]
    public float RepeatsAfter { get; set; }

    /// <summary>After any of them, all of them wait so long.</summary>
    [Authored]
    public bool IsOncePerFamily { get; set; }

    public override void OnStarted()
    {
        base.OnStarted();
        _last = IfAlive(Current)?.ResourceName ?? _last;
    }

    // Asking for the length doesn't choose the next line.
    protected override float GetPlaybackDuration() => (Current ?? Voiceovers[0]).PlaybackDuration;

    protected override VoiceoverResource GetNextVoiceover()
    {
        var lines = Voiceovers.OfType<SpokenLine>().Where(line => PupOf(line) is { Length: 0 } || PupOf(line) == PupAtWork).ToArray();
        if (IsOncePerFamily && Array.Exists(lines, line => line.WasHeardWithin(RepeatsAfter)))
        {
            return Current = null;
        }
        var fresh = Array.FindAll(lines, line => !line.WasHeardWithin(RepeatsAfter) && (line.ResourceName != _last || lines.Length == 1));
        var own = Array.FindAll(fresh, line => PupOf(line).Length > 0);
        fresh = own.Length > 0 ? own : fresh;
        return Current = fresh.Length > 0 ? fresh[SharedRandom.Range(0, fresh.Length)] : null;
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => PupAtWork = "";

    private static string PupOf(SpokenLine line) => VoiceoverFamilies.OfPup().Match(line.ResourceName).Groups["pup"].Value;
}
