using System.Text;

namespace Roded.Json;

/// <summary>
/// Reads and writes the JSON of configurations, saves and servers. It is less strict than the standard, and files rely on that: commas
/// may be missing, doubled or left over, and everything after the first value is ignored. Objects become hash tables, arrays become array
/// lists, and numbers are always doubles. Decoding is for the main thread only; saves are encoded on another.
/// </summary>
public static partial class RodedJson
{
    private const int BuilderCapacity = 2000;

    // Deeper values are neither read nor written: a damaged text, or a table that holds itself, must not use up the stack.
    private const int DeepestNesting = 1000;

    private static int LastErrorIndex = -1;
    private static string LastDecode = "";

    /// <summary>
    /// The first value of the text, or null; <see cref="LastDecodeSuccessful"/> tells a null that stands there from a
    /// failure. Numbers and character codes that can't be read throw a <see cref="System.FormatException"/>.
    /// </summary>
    public static object JSONDecode(string json)
    {
        LastDecode = json;
        if (json is null)
        {
            return null;
        }
        var reader = new Reader(json);
        try
        {
            return reader.ReadRoot();
        }
        finally
        {
            LastErrorIndex = reader.ErrorIndex;
        }
    }

    /// <summary>The text of a tree of tables, lists and plain values; null if it holds anything else.</summary>
    public static string JSONEncode(object json, bool humanReadable = false, bool sortKeysAlphabetically = false)
    {
        var writer = new Writer(sortKeysAlphabetically);
        if (!writer.SerializeValue(json))
        {
            return null;
        }
        var text = writer.ToString();
        return humanReadable ? JSONFormat(text) : text;
    }

    /// <summary>Lays a text out on lines, four spaces for each level.</summary>
    public static string JSONFormat(string json)
    {
        var text = new StringBuilder(json.Length * 2);
        var depth = 0;
        var isInString = false;
        var backslashes = 0;
        foreach (var c in json)
        {
            if (c == '"' && backslashes % 2 == 0)
            {
                isInString = !isInString;
                text.Append(c);
            }
            else if (isInString)
            {
                text.Append(c);
            }
            else
            {
                switch (c)
                {
                    case ' ':
                        break;
                    case '{' or '[':
                        depth++;
                        text.Append(c).Append('\n').Append(' ', 4 * depth);
                        break;
                    case '}' or ']':
                        depth--;
                        text.Append('\n').Append(' ', 4 * depth).Append(c);
                        break;
                    case ',':
                        text.Append(c).Append('\n').Append(' ', 4 * depth);
                        break;
                    case ':':
                        text.Append(": ");
                        break;
                    default:
                        text.Append(c);
                        break;
                }
            }
            backslashes = c == '\\' ? backslashes + 1 : 0;
        }
        return text.ToString();
    }

    public static bool LastDecodeSuccessful() => LastErrorIndex == -1;

    /// <summary>Where the last decode stopped, or -1.</summary>
    public static int GetLastErrorIndex() => LastErrorIndex;

    /// <summary>The text around that place, for a message.</summary>
    public static string GetLastErrorSnippet()
    {
        if (LastErrorIndex == -1 || string.IsNullOrEmpty(LastDecode))
        {
            return "";
        }
        var start = int.Clamp(LastErrorIndex - 5, 0, LastDecode.Length);
        return LastDecode[start..int.Min(LastErrorIndex + 16, LastDecode.Length)];
    }
}
