using System.Collections.Generic;
using System.Globalization;
using System.Text;
using Engine.Numbers;

namespace Engine.Driver;

/// <summary>The words of a command, one after the other. Quotes keep several words together.</summary>
internal sealed class Words
{
    private readonly Queue<string> _words = [];

    public Words(string line)
    {
        var word = new StringBuilder();
        bool isQuoted = false, hasWord = false;
        for (var i = 0; i < line.Length; i++)
        {
            if (line[i] == '"')
            {
                isQuoted = !isQuoted;
                hasWord = true;
            }
            else if (line[i] == ' ' && !isQuoted)
            {
                Finish();
            }
            else
            {
                i += line[i] == '\\' && i + 1 < line.Length ? 1 : 0;
                word.Append(line[i]);
                hasWord = true;
            }
        }
        Finish();

        void Finish()
        {
            if (hasWord)
            {
                _words.Enqueue(word.ToString());
            }
            word.Clear();
            hasWord = false;
        }
    }

    public bool IsEmpty => _words.Count == 0;

    public string Next(string meaning) => _words.TryDequeue(out var word) ? word : throw new DriverException($"{meaning} is missing");

    /// <summary>All remaining words.</summary>
    public string[] Rest()
    {
        var rest = _words.ToArray();
        _words.Clear();
        return rest;
    }

    /// <summary>Takes the next word if it is this one.</summary>
    public bool Skip(string word) => _words.TryPeek(out var next) && next == word && _words.TryDequeue(out _);

    public float Number(string meaning)
    {
        var word = Next(meaning);
        return TryNumber(word, out var number) ? number : throw new DriverException($"{meaning} is no number: {word}");
    }

    public float Number(string meaning, float fallback) => IsEmpty ? fallback : Number(meaning);

    public void End()
    {
        if (!IsEmpty)
        {
            throw new DriverException($"what does \"{string.Join(' ', _words)}\" mean here?");
        }
    }

    /// <summary>Writes a word so that it is read as one.</summary>
    public static string Quote(string word) => $"\"{word.Replace("\\", "\\\\").Replace("\"", "\\\"")}\"";

    public static bool TryNumber(string word, out float number)
        => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

    /// <summary>A point is written as 640,360.</summary>
    public static bool TryPoint(string word, out Vector2 point)
    {
        point = default;
        var comma = word.IndexOf(',');
        return comma > 0 && TryNumber(word[..comma], out point.X) && TryNumber(word[(comma + 1)..], out point.Y);
    }
}
