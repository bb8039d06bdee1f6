/*
 * Makes a second of artificial voice at a known pitch, lets Melody sing it at another and measures
 * the result with a new Melody.
 */
using System;
using System.Linq;
using ContentTool.Sounds;

namespace Tools.Tests.Sounds;

public sealed class MelodyTests
{
    [Theory]
    [InlineData(110, 180)]
    [InlineData(220, 150)]
    public void A_voice_takes_the_pitch_it_is_given_and_keeps_its_length(double from, double to)
    {
        // Pulses through a mouth, as a voice is.
        var mouth = Filter.Band(700.0 * Tape.Rate / Melody.Rate, 3);
        var (phase, speech) = (0.0, new float[Melody.Rate]);
        for (var i = 0; i < speech.Length; i++)
        {
            // A pulse falls each time the phase reaches 1. Only the whole part is dropped
            // afterwards, so the remainder carries over and the pitch stays exact.
            phase += from / Melody.Rate;
            speech[i] = mouth.Next(phase >= 1 ? 3 : 0);
            phase -= Math.Floor(phase);
        }
        Assert.Equal(from, new Melody(speech).Height, 3.0);
        var sung = new Melody(speech).Sing((_, _) => to);
        Assert.Equal(speech.Length, sung.Length);
        Assert.Equal(to, new Melody(sung).Height, 5.0);
    }

    /// <summary>
    /// Silence has no pitch to find; the result must still be zeros, and NaN would fail as well.
    /// </summary>
    [Fact]
    public void Silence_stays_silent() => Assert.All(new Melody(new float[4000]).Sing((_, hertz) => hertz), static sample => Assert.Equal(0, sample));
}
