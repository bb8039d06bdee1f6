/*
 * Draws one factor from each of two short lists, keeps their product as the text a typed answer is
 * compared with, and writes both factors into the prompt. Reset makes each new question.
 */
using System.Globalization;
using System.Linq;
using Engine.Numbers;

namespace Roded.AgeGates.Challenges;

/// <summary>Asks for a small product.</summary>
public sealed class MultiplicationChallenge(AgeGateViewUi ui) : WrittenAnswerChallenge(ui)
{
    public const string Name = "Multiplication";

    /// <summary>
    /// Ends the redrawing: after 200 draws that all repeat the old answer, that answer stands
    /// again.
    /// </summary>
    private const int MostDraws = 200;

    private static readonly int[] s_equationPart1 = [2, 3, 4, 6, 7, 8, 9];
    private static readonly int[] s_equationPart2 = [2, 10];

    public override void Reset()
    {
        var previous = Answer;
        int first, second;
        var draws = 0;
        do
        {
            first = s_equationPart1[SharedRandom.Range(0, s_equationPart1.Length)];
            second = s_equationPart2[SharedRandom.Range(0, s_equationPart2.Length)];
            Answer = (first * second).ToString(CultureInfo.InvariantCulture);
        }
        while (Answer == previous && ++draws < MostDraws);
        // Half the time the factors change places, which leaves the answer alone: 7 x 10 and 10 x
        // 7 both want 70.
        if (SharedRandom.Range(0, 2) == 0)
        {
            (first, second) = (second, first);
        }
        Prompt = $"{Write(first)} x {Write(second)} = ?";
        Title = GetText(LocalizationKeys.Title);
    }

    // In the digits of the player's language.
    private static string Write(int number)
    {
        var digits = number.ToString(CultureInfo.InvariantCulture);
        // The number 10 asks for AGEGATE_DIGIT_1 and AGEGATE_DIGIT_0; if neither has a text, the
        // plain digits are shown.
        var written = string.Concat(digits.Select(static digit => AgeGateUtilities.GetLocalizedText($"AGEGATE_DIGIT_{digit}", "")));
        return written.Length > 0 ? written : digits;
    }

    public static class LocalizationKeys
    {
        public const string Title = "AGEGATE_MULTIPLICATION";
    }
}
