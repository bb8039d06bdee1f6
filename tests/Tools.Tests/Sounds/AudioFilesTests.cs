/*
 * Checks the recorded sounds in the content folder: that none is older than its recipe or line,
 * that each Ogg file passes Listen, and that the ambient loops named in GameConstants have files.
 * Listen decodes a clip with the engine's ClipReader and yields a text for each rule the clip
 * breaks. The rules depend on the first folder below Audio and on parts of the file name, so
 * moving or renaming a sound changes what is asked of it.
 */
using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using ContentTool;
using ContentTool.Sounds;
using Engine.Sound;
using Play;
using ZARQ.Worlds;

namespace Tools.Tests.Sounds;

/// <summary>Listens to every sound of the game.</summary>
public sealed class AudioFilesTests
{
    [Fact]
    public void No_recipe_or_line_has_changed_since_its_sound_was_made()
    {
        var old = new SoundsCommand().Find(ProjectContent.Folder).Concat(new VoicesCommand().Find(ProjectContent.Folder)).Where(static recording => recording.IsOld);
        // Comparing names instead of a count lets the failure say which sounds must be made again.
        Assert.Empty(old.Select(static recording => recording.Name));
    }

    [Fact]
    public void Every_sound_can_be_played_is_as_loud_as_its_kind_and_starts_at_once()
    {
        // Files are heard in parallel, so the collection must take texts from several threads.
        // They arrive in a different order on each run and are sorted before they are shown.
        var problems = new ConcurrentBag<string>();
        Parallel.ForEach(Directory.GetFiles(Path.Combine(ProjectContent.Folder, "Audio"), "*.ogg", SearchOption.AllDirectories), path =>
        {
            var name = Path.GetFileNameWithoutExtension(path);
            // Takes the first folder below Audio, however deep the file lies:
            // Audio/SFX/Town/Bell.ogg is of kind "SFX".
            var kind = Path.GetRelativePath(Path.Combine(ProjectContent.Folder, "Audio"), path).Split(Path.DirectorySeparatorChar)[0];
            foreach (var problem in Listen(name, kind, SoundClip.FromOgg(name, File.ReadAllBytes(path))))
            {
                problems.Add($"{name}: {problem}");
            }
        });
        Assert.Empty(problems.Order());
    }

    [Fact]
    public void Every_place_has_its_air()
    {
        var sounds = Directory.GetFiles(Path.Combine(ProjectContent.Folder, "Audio"), "*.ogg", SearchOption.AllDirectories).Select(Path.GetFileNameWithoutExtension);
        // What Except leaves are the clips that a place asks for and no file provides.
        Assert.Empty(GameConstants.AmbientLoopKeys.Values.SelectMany(static clips => clips).Except(sounds));
    }

    private static IEnumerable<string> Listen(string name, string kind, SoundClip clip)
    {
        var reader = new ClipReader(clip);
        float[] left = new float[clip.Samples], right = new float[clip.Samples];
        var count = 0;
        while (count < left.Length && reader.Read(out left[count], out right[count]))
        {
            count++;
        }
        // Voice lines that name an artist are expected at half the mixer's rate, everything else
        // at the full rate. A count below clip.Samples means that decoding ended early.
        if (clip.Frequency != (kind == "VO" && clip.Artist.Length > 0 ? Mixer.Frequency / 2 : Mixer.Frequency) || count != clip.Samples)
        {
            yield return $"{count} of {clip.Samples} samples at {clip.Frequency} Hz";
        }
        // Loudness and times below are reckoned at the mixer's rate, so slower clips are stretched
        // first. Double puts the mean of two neighbours between them and repeats the last sample:
        // [a, b] becomes [a, (a + b) / 2, b, b].
        if (clip.Frequency < Mixer.Frequency)
        {
            (left, right) = (Double(left), Double(right));
        }
        var peak = left.Concat(right).Max(Math.Abs);
        if (peak > 0.98f)
        {
            yield return $"clips at {peak:0.00}";
        }
        // Beginnings and ends of loops fade, and places are quieter than things.
        var isEdge = name.Contains("_START", StringComparison.OrdinalIgnoreCase) || name.Contains("_END", StringComparison.OrdinalIgnoreCase);
        var (softest, loudest) = kind switch { "VO" => (-21, -17), "Music" => (-27, -18), _ => isEdge ? (-46, -20) : (-38, -18) };
        var loudness = Loudness.Of(left, right);
        if (loudness < softest || loudness > loudest)
        {
            yield return $"{loudness:0.0} decibels, and {kind} lies between {softest} and {loudest}";
        }
        // Counts the samples before the first one above 3 percent of the peak and turns them into
        // seconds. FindIndex gives -1 when there is none, so the time is then negative and nothing
        // is reported here.
        var silence = Array.FindIndex(left, sample => Math.Abs(sample) > peak * 0.03f) / (float)Mixer.Frequency;
        // A mouth opens before it is heard, and many words begin softly.
        if (silence > (kind == "VO" ? 0.2f : 0.05f) && !isEdge)
        {
            yield return $"starts after {silence:0.00} s of silence";
        }
        // A touch must be answered at once, so the sound may not begin with silence.
        var first = Math.Min(left.Length, Mixer.Frequency / 5);
        // Compares the first fifth of a second, or the whole of a shorter clip, with the loudness
        // of all of it.
        var beginning = Loudness.Of(left.AsSpan(0, first), right.AsSpan(0, first));
        if (kind == "SFX" && !isEdge && beginning < loudness - 15)
        {
            yield return $"begins {loudness - beginning:0} decibels softer than it goes on";
        }
        if (name.EndsWith("_LOOP", StringComparison.Ordinal) || kind == "Music")
        {
            // The jump from the last sample back to the first may be no larger than the largest
            // step inside the sound; a larger one is heard as a click.
            var step = 0f;
            for (var i = 1; i < left.Length; i++)
            {
                step = Math.Max(step, Math.Abs(left[i] - left[i - 1]));
            }
            if (Math.Abs(left[0] - left[^1]) > step)
            {
                yield return "clicks where it starts over";
            }
        }
    }

    // As many samples as the ear of these tests expects.
    private static float[] Double(float[] sound)
        => [.. sound.SelectMany((sample, i) => new[] { sample, (sample + sound[Math.Min(i + 1, sound.Length - 1)]) / 2 })];
}
