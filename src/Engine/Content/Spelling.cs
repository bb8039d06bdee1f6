using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;

namespace Engine.Content;

/// <summary>Suggests words with a similar spelling for a mistake in a file.</summary>
internal static class Spelling
{
    // Shorter ones are part of too many words.
    private const int LeastPart = 5;

    /// <summary>The known word that was probably meant, as the end of a message; nothing when none is near.</summary>
    public static string Suggest(string word, IEnumerable<string> known)
    {
        var (best, least) = ("", Math.Max(1, word.Length / 3) + 1);
        foreach (var candidate in known)
        {
            var distance = string.Equals(candidate, word, StringComparison.OrdinalIgnoreCase) ? 0 : Distance(word.ToUpperInvariant(), candidate.ToUpperInvariant(), least);
            if (distance < least)
            {
                (best, least) = (candidate, distance);
            }
        }
        if (best.Length == 0 && word.Length >= LeastPart)
        {
            // Long names are often cut short.
            best = known.Where(candidate => candidate.Contains(word, StringComparison.OrdinalIgnoreCase)).MinBy(static candidate => candidate.Length) ?? "";
        }
        return best.Length > 0 ? $"; did you mean \"{best}\"?" : "";
    }

    /// <summary>A message about the first unknown field of a record, or null if all are known.</summary>
    public static string? FindUnknown(JsonElement json, params string[] known)
    {
        foreach (var property in json.ValueKind == JsonValueKind.Object ? json.EnumerateObject().Select(static property => property.Name) : [])
        {
            if (Array.IndexOf(known, property) < 0)
            {
                return $"\"{property}\" says nothing here" + Suggest(property, known);
            }
        }
        return null;
    }

    // How many letters must be added, dropped, changed or swapped with their neighbour; no more than the limit matters.
    private static int Distance(string a, string b, int limit)
    {
        if (Math.Abs(a.Length - b.Length) >= limit)
        {
            return limit;
        }
        var rows = new int[3][];
        for (var i = 0; i < rows.Length; i++)
        {
            rows[i] = new int[b.Length + 1];
        }
        for (var j = 0; j <= b.Length; j++)
        {
            rows[0][j] = j;
        }
        for (var i = 1; i <= a.Length; i++)
        {
            var (row, above, higher) = (rows[i % 3], rows[(i + 2) % 3], rows[(i + 1) % 3]);
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                row[j] = Math.Min(Math.Min(row[j - 1], above[j]) + 1, above[j - 1] + (a[i - 1] == b[j - 1] ? 0 : 1));
                if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                {
                    row[j] = Math.Min(row[j], higher[j - 2] + 1);
                }
            }
        }
        return rows[a.Length % 3][b.Length];
    }
}
