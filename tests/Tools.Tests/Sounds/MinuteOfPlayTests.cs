/*
 * Runs the game without a window for 3600 frames and measures what the mixer gives out. PlayMinute
 * does the work for both tests: it collects the blocks handed to Mixer.Heard in _mix, starts music
 * and ambience, and sets off lines and effects at fixed frames. _mix holds left and right samples
 * in turn. App and Mixer are static, so the class belongs to the "Engine" collection, whose tests
 * xUnit doesn't run side by side.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.Sound;
using Play;
using Roded.Audio;
using ZARQ.Worlds;

namespace Tools.Tests.Sounds;

/// <summary>Mixes a minute as it is heard in the town, and leaves it in artifacts/MinuteOfPlay.wav to listen to.</summary>
[Collection("Engine")]
public sealed class MinuteOfPlayTests : IDisposable
{
    /// <summary>
    /// The length of one second in _mix, with two channels.
    /// </summary>
    private const int Second = Mixer.Frequency * 2;

    private readonly string _folder = Directory.CreateTempSubdirectory("minute-").FullName;
    private readonly List<float> _mix = [];

    public MinuteOfPlayTests() => App.Start(new AppOptions
    {
        ContentRoot = ProjectContent.Folder, UserFolder = _folder, HasWindow = false, HasFixedClock = true, Assemblies = ZARQ.GameAssemblies.All,
    });

    public void Dispose()
    {
        App.End();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void It_never_clips_and_never_falls_silent()
    {
        PlayMinute();
        // Saved before anything is asserted, so that there is a file to listen to when a check
        // fails.
        Save();
        // The lower limit matters too: a mix that stayed silent wouldn't clip either.
        Assert.InRange(_mix.Max(Math.Abs), 0.2, 0.98);
        // After the first second, in which all of it fades in.
        var softest = Enumerable.Range(1, _mix.Count / Second - 1).Min(second => Decibels(PowerOf(_mix.GetRange(second * Second, Second).ToArray()) / Second));
        Assert.True(softest > -45, $"a second has only {softest:0.0} decibels");
    }

    [Fact]
    public void Every_word_stands_out_on_a_small_loudspeaker()
    {
        // Set before the minute is played, because the samples are mixed while the frames run.
        Mixer.IsSpeechApart = true;
        PlayMinute();
        SmallSpeaker.AssertUnderstood(_mix.ToArray());
    }

    private void PlayMinute()
    {
        var audio = AudioManager.Instance;
        Mixer.Heard = block => _mix.AddRange(block.Span);
        audio.SetMusicAsLooping(true);
        ZARQAudioManager.Instance.PlayBackgroundMusicByLocation(Location.Spirehold);
        ZARQAudioManager.Instance.PlayAmbientSFX(AmbientSFXType.SANDBOX_LOOP_AMBIENCE);
        string[] lines = [eVoiceOverData.KESTAN_CALL_DORVO_RANDOM, eVoiceOverData.PICK_A_PUP_DORVO_SELECTED_RANDOM, "FTUX_CALLPAD_MISSION_HINT_HOLD", eVoiceOverData.KESTAN_REACTIONS_PRAISE_RANDOM];
        for (var frame = 0; frame < 60 * 60; frame++)
        {
            // A line every 7 seconds, beginning at second 2, with the four taken in turn: frame
            // 540 gives 540 / 420 = 1, the second one.
            if (frame % 420 == 120)
            {
                VOController.PlayVoiceOver(lines[frame / 420 % lines.Length]);
            }
            // Every 2.5 seconds, beginning at 1.5, with bumps 1 to 5 and then over again: frame
            // 840 gives 840 / 150 % 5 + 1 = 1.
            if (frame % 150 == 90)
            {
                audio.PlaySFX("ZARQ_PO_1Treat");
                audio.PlaySFX($"ZARQ_SB_GenericBump_{frame / 150 % 5 + 1}");
            }
            // After 40 seconds the place changes, so that the passage from one music and ambience
            // to the other is measured too.
            if (frame == 60 * 40)
            {
                ZARQAudioManager.Instance.PlayBackgroundMusicByLocation(Location.Beach);
                ZARQAudioManager.Instance.PlayAmbientSFX(AmbientSFXType.BEACH_LOOP_AMBIENCE);
            }
            App.RunFrame(1 / 60f);
        }
    }

    /// <summary>
    /// The small addend turns complete silence into -120 instead of minus infinity.
    /// </summary>
    private static double Decibels(double power) => 10 * Math.Log10(power + 1e-12);

    private static double PowerOf(ReadOnlySpan<float> block)
    {
        var power = 0.0;
        foreach (var sample in block)
        {
            power += sample * sample;
        }
        return power;
    }

    private void Save()
    {
        var folder = Directory.CreateDirectory(Path.Combine(ProjectContent.Folder, "..", "artifacts")).FullName;
        using var file = new BinaryWriter(File.Create(Path.Combine(folder, "MinuteOfPlay.wav")));
        // The u8 literals write bare bytes, where a string would get its length in front. The size
        // that follows counts everything behind itself: 36 bytes of header and 2 for each sample.
        file.Write("RIFF"u8);
        file.Write(36 + _mix.Count * 2);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)2);
        file.Write(Mixer.Frequency);
        file.Write(Mixer.Frequency * 4);
        file.Write((short)4);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(_mix.Count * 2);
        foreach (var sample in _mix)
        {
            // Without the clamp a sample beyond 1 wouldn't fit into 16 bits.
            file.Write((short)(Math.Clamp(sample, -1, 1) * short.MaxValue));
        }
    }
}
