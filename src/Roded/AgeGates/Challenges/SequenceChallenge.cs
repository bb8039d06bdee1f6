/*
 * Draws random digits, keeps them as the answer and shows each as a localized word, so the player
 * reads words and types digits. Reset does all of this and reads Length only then.
 */
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Numbers;
using Roded.AgeGates.Telemetry;

namespace Roded.AgeGates.Challenges;

/// <summary>Shows digits as words, which must be typed.</summary>
public sealed class SequenceChallenge : WrittenAnswerChallenge
{
    public const string Name = "Sequence";

    public SequenceChallenge(AgeGateViewUi ui, Dictionary<string, object> parameters) : base(ui)
    {
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, Name);
        ChangeLayers(parameters);
    }

    /// <summary>Of the next question.</summary>
    public int Length { get; set; } = 4;

    public override void Reset()
    {
        // Each digit is drawn on its own and joined as text, so leading zeros count: 0, 7, 0, 3
        // gives "0703", and all four must be typed.
        Answer = string.Concat(Enumerable.Range(0, Length).Select(static _ => SharedRandom.Range(0, 10).ToString(CultureInfo.InvariantCulture)));
        // The digit 7 looks up AGEGATE_7.
        var words = Answer.Select(static digit => GetText(string.Format(CultureInfo.InvariantCulture, LocalizationKeys.WrittenNumeralFormat, digit)));
        Prompt = string.Join(", ", words.Where(static word => !string.IsNullOrEmpty(word))).Trim(' ', ',');
        Title = GetText(LocalizationKeys.Title);
    }

    public static class LocalizationKeys
    {
        public const string Title = "AGEGATE_NUMBERS";
        public const string WrittenNumeralFormat = "AGEGATE_{0}";
    }
}
