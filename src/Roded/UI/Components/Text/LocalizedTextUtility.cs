using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using Roded.Localization;
using Roded.Services;

namespace Roded.UI.Components.Text;

/// <summary>Breaks texts into lines, with regard to how a language does that.</summary>
public static class LocalizedTextUtility
{
    public const string Space = " ";

    /// <summary>Marks where a line may break in languages without gaps between their words.</summary>
    public const string ZeroWidthSpace = "\u200B";

    public static readonly IReadOnlyList<string> LanguagesThatDontUseSpaces = ["zh", "zh-Hant"];

    /// <summary>No line reaches the width, but for a word that is wider by itself.</summary>
    public static string FormatMultiline(string text, float lineWidth, Func<string, float> widthCalculator)
    {
        ArgumentNullException.ThrowIfNull(text);
        ArgumentNullException.ThrowIfNull(widthCalculator);
        ArgumentOutOfRangeException.ThrowIfNegative(lineWidth);
        var hasGaps = !CoreServices.TryGet<ILocalizationService>(out var service) || !LanguagesThatDontUseSpaces.Contains(service.Locale?.ID);
        return string.Join('\n', text.Split('\n').Select(paragraph => FormatParagraph(paragraph, lineWidth, widthCalculator, hasGaps ? Space : "")));
    }

    public static string GetLocalizedText(string key, string defaultValue) => ZUIText.GetLocalizedText(key, defaultValue);

    private static string FormatParagraph(string paragraph, float lineWidth, Func<string, float> widthCalculator, string gap)
    {
        var words = paragraph.Contains(ZeroWidthSpace, StringComparison.Ordinal) ? paragraph.Replace(Space, ZeroWidthSpace, StringComparison.Ordinal).Split(ZeroWidthSpace) : paragraph.Split(Space);
        var lines = new List<string>();
        var line = new StringBuilder();
        var width = 0f;
        foreach (var piece in words)
        {
            var word = piece.Trim();
            if (word.Length == 0)
            {
                continue;
            }
            var next = word + gap;
            var own = widthCalculator(next);
            width += own;
            if (width >= lineWidth)
            {
                if (line.Length > 0 && Closes(word[0]))
                {
                    line.Append(word[0]);
                    next = word[1..] + gap;
                    own = widthCalculator(next);
                }
                if (line.Length > 0)
                {
                    lines.Add(line.ToString().Trim());
                    line.Clear();
                }
                width = own;
            }
            line.Append(next);
        }
        lines.Add(line.ToString().Trim());
        return string.Join('\n', lines).Trim();
    }

    // Opening signs, such as brackets, belong to the next word.
    private static bool Closes(char sign)
        => char.IsPunctuation(sign) && sign is not ('¿' or '¡' or '"' or '\'') && char.GetUnicodeCategory(sign) is not (UnicodeCategory.OpenPunctuation or UnicodeCategory.InitialQuotePunctuation);
}
