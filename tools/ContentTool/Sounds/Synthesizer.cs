using System;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;
using Engine.Content;
using Microsoft.ML.OnnxRuntime;

namespace ContentTool.Sounds;

/// <summary>
/// Speaks sentences with Kokoro-82M, a small neural model. A voice is a table with a row for each length of a sentence: the first half of a row
/// is how it sounds, the second its melody.
/// </summary>
/// <param name="root">The folder of the project. Model and voices are brought into its artifacts when the first line is to be spoken.</param>
internal sealed class Synthesizer(string root)
{
    /// <summary>The samples that the model gives a second.</summary>
    public const int Rate = 24000;

    /// <summary>The environment variable with a folder that has model and voices, for those who can't reach their packages.</summary>
    private const string FolderVariable = "VOICES";

    private const string Model = "kokoro-v1.0.int8.onnx";
    private const string French = "ff_siwis";
    private const int Width = 256;
    private const int Longest = 508;

    // Each sound has a number: its place here.
    private const string Signs = "_;:,.!?__—…\"()“” \u0303ʣʥʦʨᵝꭧAI_____O_Q_ST__W_Yᵊabcdef_hijklmnopqrstuvwxyzɑɐɒæ__βɔɕç_ɖðʤə_ɚɛɜ__ɟ_ɡ______ɥ_ɨɪʝ______ɯɰŋɳɲɴø_ɸθœ__ɹ_ɾɻ_ʁɽʂʃʈʧ_ʊʋ_ʌɣɤ_χʎ___ʒʔ_______ˈˌː___ʰ_ʲ____↓_→↗↘___ᵻ";

    // The sounds that can be sung, and what can stand behind the last one of a line.
    private const string Sung = "AIOQWYaeiouyæøœɐɑɒɔəɚɛɜɪʊʌᵊᵻmnŋɲlɹɻʁwjɥ";
    private static readonly char[] s_marks = [.. ";:,.!?—… ː\u0303"];

    private readonly Lazy<(string Folder, InferenceSession Session)> _model = new(() => Open(root));

    /// <param name="voice">The name of a voice, or several with their parts: "am_eric:0.7+af_sky:0.3". Those that begin with b are British.</param>
    /// <param name="language">Empty for English, or "fr".</param>
    public float[] Speak(string voice, string text, string language)
    {
        var isFrench = language == "fr";
        var sounds = isFrench ? Reading.OfFrench(text) : Reading.OfEnglish(text, voice.StartsWith('b'));
        var signs = sounds.Where(static sign => sign != '_').Select(static sign => (long)Signs.IndexOf(sign)).Where(static sign => sign > 0).Take(Longest).ToArray();
        var row = Math.Max(0, signs.Length - 1);
        var style = RowOf(voice, row);
        if (isFrench)
        {
            // An English voice speaks French with an accent. It is gone when most of the sound is a Frenchwoman's; the melody stays.
            var french = RowOf(French, row);
            for (var i = 0; i < Width / 2; i++)
            {
                style[i] = 0.25f * style[i] + 0.75f * french[i];
            }
        }
        using var tokens = OrtValue.CreateTensorValueFromMemory([0L, .. signs, 0L], [1, signs.Length + 2]);
        using var styles = OrtValue.CreateTensorValueFromMemory(style, [1, Width]);
        // Slower than its own speed, the model begins each line with an "uh".
        using var speed = OrtValue.CreateTensorValueFromMemory([1f], [1]);
        using var options = new RunOptions();
        using var spoken = _model.Value.Session.Run(options, ["tokens", "style", "speed"], [tokens, styles, speed], _model.Value.Session.OutputNames);
        return CutHiss(spoken[0].GetTensorDataAsSpan<float>().ToArray(), sounds);
    }

    /// <summary>Cuts off the soft "s" that the model often puts behind a line. Only a word that ends in a sound that can be sung shows that it is none of its own.</summary>
    /// <param name="sounds">What was to be spoken, in the model's signs.</param>
    public static float[] CutHiss(float[] spoken, string sounds)
    {
        if (!Sung.Contains(sounds.TrimEnd(s_marks).LastOrDefault()))
        {
            return spoken;
        }
        const int step = Rate / 200;
        const int fade = Rate * 30 / 1000;
        // Nearly nothing of a hiss is this low. Filters count in the samples of a tape, which has more of them.
        var voice = spoken.ToArray();
        Filter.HighPass(150 * Tape.Rate / Rate).Run(voice);
        Filter.LowPass(1500 * Tape.Rate / Rate).Run(voice);
        var powers = voice.Chunk(step).Select(static part => Sparkle.PowerOf(part)).ToArray();
        var loud = powers.Order().ElementAt(powers.Length * 9 / 10);
        var end = (Array.FindLastIndex(powers, power => power > loud * 0.003) + 1) * step;
        return [.. spoken.Take(end + fade).Select((sample, i) => sample * MathF.Pow(Math.Min(1, (end + fade - i) / (float)fade), 2))];
    }

    private float[] RowOf(string voices, int row)
    {
        var parts = voices.Split('+').Select(static voice => voice.Split(':')).Select(static voice => (Name: voice[0], Part: voice.Length > 1 ? float.Parse(voice[1]) : 1)).ToArray();
        var whole = parts.Sum(static part => part.Part);
        var result = new float[Width];
        var folder = Path.Combine(_model.Value.Folder, "voices");
        foreach (var (name, part) in parts)
        {
            var file = Path.Combine(folder, name + ".bin");
            if (!File.Exists(file))
            {
                var all = Directory.GetFiles(folder).Select(Path.GetFileNameWithoutExtension).Order(StringComparer.Ordinal);
                throw new ContentException(VoicesCommand.Speakers, voices, null, $"there is no voice \"{name}\", only {string.Join(", ", all)}");
            }
            var table = MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(file));
            for (var i = 0; i < Width; i++)
            {
                result[i] += part / whole * table[row * Width + i];
            }
        }
        return result;
    }

    private static (string Folder, InferenceSession Session) Open(string root)
    {
        var folder = Environment.GetEnvironmentVariable(FolderVariable) ?? Path.Combine(root, "artifacts", "Voices");
        if (!File.Exists(Path.Combine(folder, Model)))
        {
            try
            {
                Programs.End(Programs.Start(Path.Combine(root, "tools", "speaker"), "", [folder]));
            }
            catch (IOException exception)
            {
                throw new MissingProgramException($"the model that speaks is missing, and pip and npm could not bring it; {FolderVariable}=FOLDER names a folder that has it.", exception);
            }
        }
        // Many lines are spoken side by side, so each takes one processor.
        using var options = new SessionOptions { IntraOpNumThreads = 1 };
        return (folder, new InferenceSession(Path.Combine(folder, Model), options));
    }
}
