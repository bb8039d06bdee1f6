/*
 * Tests three steps on the way to a spoken line: respelling the text, changing pitch and tempo,
 * and cutting off a hiss at the end. The first uses the speakers' recipes in the content folder,
 * so editing those can break it; the others make their sound from sine waves.
 */
using System;
using System.Linq;
using ContentTool;
using ContentTool.Sounds;
using Play;

namespace Tools.Tests.Sounds;

public class SpeechTests
{
    /// <summary>
    /// Whole words count: the second "la" is exchanged, but "Lala" stays. The language matters too,
    /// as "Mmm" is respelled differently in French.
    /// </summary>
    [Theory]
    [InlineData("Brrr! Mmm, cake.", "", "burr! [['Vmm]], cake.")]
    [InlineData("La la, Lala! Zzz.", "", "La [[l'A:]], Lala! [[zzz]].")]
    [InlineData("Mmm, tu as dix dos.", "fr", "[['Wm]], tu a dix deau.")]
    public void Noises_and_words_that_are_read_wrongly_are_exchanged_and_no_parts_of_others(string text, string language, string read)
        => Assert.Equal(read, VoicesCommand.Respell(Recipes.Open(ProjectContent.Folder, VoicesCommand.Speakers), text, language));

    [Theory]
    [InlineData(110, 1, 0.8)]
    [InlineData(220, 1.25, 1)]
    [InlineData(330, 0.8, 1.3)]
    public void A_voice_changes_its_pitch_and_its_tempo_apart(double hertz, double higher, double tempo)
    {
        // The swings of a voice: each begins loudly and fades.
        var period = Tape.Rate / hertz;
        // Each swing holds three waves, so there is also a strong tone at 3 × hertz; the pitch to
        // be found is the rate of the swings.
        var voice = new Intonation([.. Enumerable.Range(0, Tape.Rate).Select(i => (float)(Math.Exp(-4 * (i % period) / period) * Math.Sin(2 * Math.PI * 3 * i / period)))]);
        Assert.Equal(hertz, voice.Hertz, hertz * 0.02);
        var changed = voice.Change(hertz * higher, 1, tempo, 0, 0);
        Assert.Equal(hertz * higher, new Intonation(changed).Hertz, hertz * 0.03);
        // One second at tempo 0.8 must last 1 / 0.8 = 1.25 seconds, whatever happens to the pitch.
        Assert.Equal(1 / tempo, changed.Length / (double)Tape.Rate, 0.06);
    }

    [Theory]
    [InlineData("həlˈO!", true)]
    [InlineData("fˈɔː…", true)]
    [InlineData("ˈa nˈɔ̃!", true)]
    [InlineData("jˈɛs!", false)]
    [InlineData("stˈɑp.", false)]
    public void A_hiss_behind_the_last_word_is_cut_where_the_word_has_none_of_its_own(string sounds, bool isCut)
    {
        // Half a second of voice, then one of hiss.
        const int word = Synthesizer.Rate / 2;
        float[] spoken = [.. Enumerable.Range(0, 3 * word).Select(i => i < word ? Wave(220, i) : 0.2f * Wave(6000, i))];
        var heard = Synthesizer.CutHiss(spoken, sounds);
        // The voice itself must come through sample for sample.
        Assert.Equal(spoken[..word], heard[..word]);
        // A cut leaves about 0.04 seconds behind the half second of voice; otherwise all 1.5
        // seconds remain.
        Assert.Equal(isCut ? 0.54 : 1.5, heard.Length / (double)Synthesizer.Rate, 0.015);

        static float Wave(double hertz, int i) => (float)Math.Sin(2 * Math.PI * hertz * i / Synthesizer.Rate);
    }
}
