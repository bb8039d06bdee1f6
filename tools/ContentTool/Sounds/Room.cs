using System;
using System.Linq;

namespace ContentTool.Sounds;

/// <summary>The echo of a small wooden room.</summary>
internal static class Room
{
    // The lengths of the paths between walls, in samples. If one were a multiple of another, the room would ring like a bell.
    private static readonly int[] s_paths = [1423, 1637, 1871, 2053, 2287, 2549, 2777, 3037];

    /// <summary>Only the echo, without the sound itself.</summary>
    /// <param name="seconds">How long the echo lasts.</param>
    public static Tape Of(Tape sound, double seconds)
    {
        var lines = s_paths.Select(static path => new float[path]).ToArray();
        var gains = s_paths.Select(path => (float)Math.Pow(10, -3.0 * path / (seconds * Tape.Rate))).ToArray();
        var dull = new float[lines.Length];
        var echo = new Tape();
        echo.SetLength(sound.Length + (int)(seconds * Tape.Rate));
        const int late = Tape.Rate / 80;
        for (var i = 0; i < echo.Length; i++)
        {
            var sum = 0f;
            for (var line = 0; line < lines.Length; line++)
            {
                // Walls swallow high pitches more than low ones.
                dull[line] += (lines[line][i % s_paths[line]] - dull[line]) * 0.45f;
                sum += dull[line];
            }
            sum *= 2f / lines.Length;
            var source = i - late;
            var isHeard = source >= 0 && source < sound.Length;
            for (var line = 0; line < lines.Length; line++)
            {
                var heard = !isHeard ? 0 : line % 2 == 0 ? sound.Left[source] : sound.Right[source];
                lines[line][i % s_paths[line]] = (dull[line] - sum) * gains[line] + heard;
            }
            echo.Left[i] = (dull[0] - dull[2] + dull[4] - dull[6]) * 0.35f;
            echo.Right[i] = (dull[1] - dull[3] + dull[5] - dull[7]) * 0.35f;
        }
        echo.Filter(static () => Filter.HighPass(220));
        return echo;
    }
}
