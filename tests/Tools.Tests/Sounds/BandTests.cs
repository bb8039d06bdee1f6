/*
 * Plays short recipes on a band of three instruments made up for the purpose and measures the
 * tapes. One test looks at the seams between a loop and its two edges, the other at loudness and
 * peaks. Both compare measured values, not stored sound.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using ContentTool.Sounds;

namespace Tools.Tests.Sounds;

public sealed class BandTests
{
    private static readonly Band s_band = new(new Dictionary<string, Instrument>
    {
        ["hum"] = new ToneInstrument { Overtones = [1, 0.5], Detune = 8 },
        ["wind"] = new NoiseInstrument { Gusts = 0.5 },
        ["bar"] = new StruckInstrument { Ring = 2 },
    });

    /// <summary>
    /// Finds the largest step between neighbours: [0, 0.2, -0.1] gives 0.3, and fewer than two
    /// samples give 0.
    /// </summary>
    private static float Largest(ReadOnlySpan<float> sound)
    {
        var largest = 0f;
        for (var i = 1; i < sound.Length; i++)
        {
            largest = Math.Max(largest, Math.Abs(sound[i] - sound[i - 1]));
        }
        return largest;
    }

    [Theory]
    [InlineData("hum", true)]
    [InlineData("wind", true)]
    [InlineData("bar", false)]
    public void A_loop_begins_where_it_ends_and_so_do_its_edges(string instrument, bool holds)
    {
        var made = s_band.Play("Loop", new SoundRecipe
        {
            Layers = [new Layer { With = instrument, Play = "A3 - C4", Holds = holds }],
            Loop = 1.3,
            Start = new Edge { Name = "Start", Over = 0.4, Speed = 0.5 },
            End = new Edge { Name = "End", Over = 0.4, Speed = 0.5 },
        }, new SoundManner(-24, 0.1, 10), 0).ToDictionary(static pair => pair.Name, static pair => pair.Tape);
        var (loop, start, end) = (made["Loop"], made["Start"], made["End"]);
        // 1.3 seconds at 48000 samples a second.
        Assert.Equal(62400, loop.Length);
        // A seam counts as smooth when the jump across it is no larger than the steps inside the
        // loop, with 1 percent to spare.
        var step = Largest(loop.Left) * 1.01f;
        Assert.InRange(Math.Abs(loop.Left[0] - loop.Left[^1]), 0, step);
        Assert.InRange(Math.Abs(loop.Left[0] - start.Left[^1]), 0, step);
        Assert.InRange(Math.Abs(end.Left[0] - loop.Left[^1]), 0, step);
        // From nothing, and back to nothing.
        Assert.InRange(Math.Abs(start.Left[0]) + Math.Abs(end.Left[^1]), 0, 0.001f);
    }

    [Fact]
    public void Everything_is_as_loud_as_asked_for_and_nothing_clips()
    {
        // Ten strikes must come out as loud as a single one, and a low note at -9 must reach its
        // level without passing the ceiling.
        foreach (var (play, level) in new[] { ("C5", -20.0), ("C5 C5 C5 C5 C5 C5 C5 C5 C5 C5", -20), ("C3", -9) })
        {
            // Without Loop, Start and End the recipe yields one tape, and Single fails on more.
            var tape = s_band.Play(play, new SoundRecipe { Layers = [new Layer { With = "bar", Play = play }] }, new SoundManner(level, 0, 0), 0).Single().Tape;
            Assert.Equal(level, Loudness.Of(tape.Left, tape.Right), 0.5);
            Assert.InRange(tape.Left.ToArray().Max(Math.Abs), 0, Loudness.Ceiling * 1.001f);
        }
    }
}
