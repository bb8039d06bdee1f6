/*
 * Turns a tree of tables, lists and plain values into ASCII-only JSON by walking it recursively
 * and appending to one builder. SerializeValue writes plain values at once and hands containers to
 * a method for their shape, which comes back to SerializeValue for each member. A false passes up
 * through all callers, and JSONEncode then returns null instead of the half-written text. The
 * builder is never emptied, so each encoding needs a new Writer.
 */
using System;
using System.Buffers;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;

namespace Roded.Json;

public static partial class RodedJson
{
    /// <summary>
    /// The 93 characters copied unchanged: the 95 from space to tilde, less the quote and the
    /// backslash. All others, such as é or a line break, leave as escapes.
    /// </summary>
    private static readonly SearchValues<char> s_plainCharacters
        = SearchValues.Create(Enumerable.Range(' ', '~' - ' ' + 1).Select(static c => (char)c).Except("\"\\").ToArray());

    // Each step answers whether its value could be written; after a no, the text is worth nothing.
    private sealed class Writer(bool sortsKeys)
    {
        private readonly StringBuilder _text = new(BuilderCapacity);
        /// <summary>
        /// Containers open around the current value; it stops tables that hold themselves.
        /// </summary>
        private int _depth;

        public override string ToString() => _text.ToString();

        public bool SerializeValue(object value)
        {
            switch (value)
            {
                case null:
                    _text.Append("null");
                    return true;
                case string text:
                    SerializeString(text);
                    return true;
                case double number:
                    SerializeNumber(number);
                    return true;
                case bool truth:
                    _text.Append(truth ? "true" : "false");
                    return true;
                case char c:
                    SerializeString([c]);
                    return true;
                case decimal exact:
                    // As text, so that it keeps its digits.
                    SerializeString(exact.ToString(CultureInfo.InvariantCulture));
                    return true;
                // Everything here goes through a double, so an enum is written as its number, and
                // whole numbers beyond 2^53 can lose digits: 9007199254740993 becomes
                // 9007199254740992.
                case Enum or sbyte or byte or short or ushort or int or uint or long or ulong or float:
                    SerializeNumber(Convert.ToDouble(value, CultureInfo.InvariantCulture));
                    return true;
            }
            // Plain values have returned by now, so only containers count: 1000 may lie inside
            // each other, and the next one fails the whole encoding.
            if (_depth == DeepestNesting)
            {
                return false;
            }
            _depth++;
            // The order matters: a list of pairs is also an IList and would otherwise be taken for
            // an array, whose pairs no case can write. Dictionaries with other type arguments are
            // refused.
            var isWritten = value switch
            {
                Hashtable table => SerializeObject(table),
                Dictionary<string, string> or Dictionary<string, object> => SerializeDictionary((IDictionary)value),
                List<KeyValuePair<string, object>> pairs => SerializeList(pairs),
                IList or HashSet<string> => SerializeArray((IEnumerable)value),
                _ => false,
            };
            _depth--;
            return isWritten;
        }

        private bool SerializeObject(Hashtable table)
        {
            // Checked before anything is written, because SerializeDictionary copies or casts the
            // keys to strings and would throw on any other type.
            foreach (var key in table.Keys)
            {
                if (key is not string)
                {
                    return false;
                }
            }
            return SerializeDictionary(table);
        }

        private bool SerializeDictionary(IDictionary map)
        {
            _text.Append('{');
            var isFirst = true;
            if (sortsKeys)
            {
                var keys = new string[map.Count];
                map.Keys.CopyTo(keys, 0);
                // The order follows the current culture, so the same table can come out
                // differently under another one. Without sorting, members follow the table's own
                // enumeration.
                Array.Sort(keys, StringComparer.CurrentCulture);
                foreach (var key in keys)
                {
                    if (!SerializeMember(key, map[key], ref isFirst))
                    {
                        return false;
                    }
                }
            }
            else
            {
                var entries = map.GetEnumerator();
                while (entries.MoveNext())
                {
                    if (!SerializeMember((string)entries.Key, entries.Value, ref isFirst))
                    {
                        return false;
                    }
                }
            }
            _text.Append('}');
            return true;
        }

        // Sorting puts the caller's own list in order.
        private bool SerializeList(List<KeyValuePair<string, object>> pairs)
        {
            if (sortsKeys)
            {
                pairs.Sort(static (a, b) => StringComparer.CurrentCulture.Compare(a.Key, b.Key));
            }
            _text.Append('{');
            var isFirst = true;
            // Unlike a table, the list may repeat a key, and each pair is written. A null key
            // becomes an empty string.
            foreach (var (key, value) in pairs)
            {
                if (!SerializeMember(key, value, ref isFirst))
                {
                    return false;
                }
            }
            _text.Append('}');
            return true;
        }

        private bool SerializeMember(string key, object value, ref bool isFirst)
        {
            Separate(ref isFirst);
            SerializeString(key);
            _text.Append(':');
            return SerializeValue(value);
        }

        private bool SerializeArray(IEnumerable items)
        {
            _text.Append('[');
            var isFirst = true;
            // Items keep the order of their collection; sortsKeys affects only the keys of objects
            // inside them.
            foreach (var item in items)
            {
                Separate(ref isFirst);
                if (!SerializeValue(item))
                {
                    return false;
                }
            }
            _text.Append(']');
            return true;
        }

        /// <summary>
        /// Runs before each item, so no comma is left at the end and an empty container stays {} or
        /// []. JSONFormat drops the space again.
        /// </summary>
        private void Separate(ref bool isFirst)
        {
            if (!isFirst)
            {
                _text.Append(", ");
            }
            isFirst = false;
        }

        private void SerializeString(ReadOnlySpan<char> text)
        {
            _text.Append('"');
            // Each pass copies the plain run, escapes the one character that ended it and goes on
            // behind it. For a"b that is a, then \", and b is left for the append after the loop.
            while (text.IndexOfAnyExcept(s_plainCharacters) is var plain and >= 0)
            {
                _text.Append(text[..plain]);
                var c = text[plain];
                switch (c)
                {
                    case '"' or '\\':
                        _text.Append('\\').Append(c);
                        break;
                    case '\b':
                        _text.Append("\\b");
                        break;
                    case '\t':
                        _text.Append("\\t");
                        break;
                    case '\n':
                        _text.Append("\\n");
                        break;
                    case '\f':
                        _text.Append("\\f");
                        break;
                    case '\r':
                        _text.Append("\\r");
                        break;
                    default:
                        _text.Append(CultureInfo.InvariantCulture, $"\\u{(int)c:x4}");
                        break;
                }
                text = text[(plain + 1)..];
            }
            _text.Append(text).Append('"');
        }

        // As few digits as bring the same number back. JSON knows no infinity and nothing that is no number.
        private void SerializeNumber(double number)
        {
            if (!double.IsFinite(number))
            {
                _text.Append("null");
                return;
            }
            Span<char> digits = stackalloc char[32];
            number.TryFormat(digits, out var length, "G15", CultureInfo.InvariantCulture);
            // 0.1 survives 15 digits and stays 0.1. The sum 0.1 + 0.2 shrinks to 0.3, which reads
            // back as another double, so it is written again as 0.30000000000000004.
            if (double.Parse(digits[..length], CultureInfo.InvariantCulture) != number)
            {
                number.TryFormat(digits, out length, "G17", CultureInfo.InvariantCulture);
            }
            _text.Append(digits[..length]);
        }
    }
}
