using System;
using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Linq;
using System.Text;

namespace Roded.Json;

public static partial class RodedJson
{
    private static readonly SearchValues<char> s_numberCharacters = SearchValues.Create("0123456789+-.eE");

    // The same names, numbers and switches occur all over a file, so only one object is made for each.
    private static readonly object s_true = true;
    private static readonly object s_false = false;
    private static readonly string[] s_names = new string[256];
    private static readonly object[] s_numbers = new object[256];

    /// <summary>
    /// 10^0 to 10^22, which a double holds exactly. The index is the count of digits after the
    /// point, at most ExactDigits, so it stays inside the table.
    /// </summary>
    private static readonly double[] s_powersOfTen = [.. Enumerable.Range(0, 23).Select(power => double.Parse($"1e{power}", CultureInfo.InvariantCulture))];

    // Stops at the first thing that is wrong; whoever is on the way back out asks _isBroken.
    private ref struct Reader(ReadOnlySpan<char> json)
    {
        // More digits than these don't fit a 64-bit float exactly.
        private const int ExactDigits = 15;

        private readonly ReadOnlySpan<char> _json = json;

        // The values of all tables and lists that are still open. A table is made when it closes, with the right size.
        private object[] _open = ArrayPool<object>.Shared.Rent(64);
        private int _openCount;
        private int _index;
        private int _depth;
        private bool _isBroken;

        /// <summary>
        /// Tells a failure from a document that is just "null", as ReadRoot returns null for both.
        /// After an unclosed string this is the length of the text.
        /// </summary>
        public readonly int ErrorIndex => _isBroken ? _index : -1;

        public object ReadRoot()
        {
            try
            {
                var value = ParseValue();
                return _isBroken ? null : value;
            }
            catch (FormatException)
            {
                // Marked only so that ErrorIndex gives a place; the exception itself goes on to
                // the caller.
                _isBroken = true;
                throw;
            }
            finally
            {
                // Cleared, or the shared pool would keep this document's values alive.
                ArrayPool<object>.Shared.Return(_open, clearArray: true);
            }
        }

        private object ParseValue()
        {
            switch (Peek(out var index))
            {
                case '"':
                    _index = index;
                    return ParseString() ?? Fail();
                case '-' or (>= '0' and <= '9'):
                    _index = index;
                    return ParseNumber();
                case '{':
                    _index = index + 1;
                    return ParseObject();
                case '[':
                    _index = index + 1;
                    return ParseArray();
                case 't' when IsWord(index, "true"):
                    _index = index + 4;
                    return s_true;
                case 'f' when IsWord(index, "false"):
                    _index = index + 5;
                    return s_false;
                case 'n' when IsWord(index, "null"):
                    _index = index + 4;
                    return null;
                default:
                    return Fail();
            }
        }

        private Hashtable ParseObject()
        {
            // Each level is a recursion, and .NET can't catch a stack overflow, so the depth is
            // bounded here. It is counted down only on a proper close, because a failure ends the
            // whole reading.
            if (++_depth > DeepestNesting)
            {
                return (Hashtable)Fail();
            }
            // Entries from here on belong to this table; those below belong to the tables and
            // lists around it.
            var first = _openCount;
            while (true)
            {
                switch (Peek(out var index))
                {
                    // Commas are skipped wherever they stand between members, so doubled, trailing
                    // and missing ones make no difference.
                    case ',':
                        _index = index + 1;
                        continue;
                    case '}':
                        _index = index + 1;
                        _depth--;
                        return CloseTable(first);
                    case '"':
                        break;
                    // This also catches the end of the text, where Peek gives '\0'; without it the
                    // loop would look for a name that can't come.
                    case var c when !StartsToken(c, index):
                        return (Hashtable)Fail();
                }
                if (ParseString(isName: true) is not { } name || Peek(out var colon) != ':')
                {
                    return (Hashtable)Fail();
                }
                _index = colon + 1;
                var value = ParseValue();
                // The value itself can't be asked, since null is also what a proper "null" gives.
                if (_isBroken)
                {
                    return null;
                }
                // Tables and lists inside the value have taken their own entries off by now, so
                // name and value lie side by side, as CloseTable expects.
                Keep(name);
                Keep(value);
            }
        }

        private ArrayList ParseArray()
        {
            if (++_depth > DeepestNesting)
            {
                return (ArrayList)Fail();
            }
            var first = _openCount;
            while (true)
            {
                switch (Peek(out var index))
                {
                    case ',':
                        _index = index + 1;
                        continue;
                    case ']':
                        _index = index + 1;
                        _depth--;
                        return CloseList(first);
                }
                // A wrong character or the end of the text needs no case above, because ParseValue
                // fails on it.
                var value = ParseValue();
                if (_isBroken)
                {
                    return null;
                }
                Keep(value);
            }
        }

        private void Keep(object value)
        {
            // Doubling keeps the copying rare. The old array goes back cleared, and spans over it
            // must not be used afterwards.
            if (_openCount == _open.Length)
            {
                var more = ArrayPool<object>.Shared.Rent(2 * _openCount);
                _open.CopyTo(more);
                ArrayPool<object>.Shared.Return(_open, clearArray: true);
                _open = more;
            }
            _open[_openCount++] = value;
        }

        private Hashtable CloseTable(int first)
        {
            var members = _open.AsSpan(first.._openCount);
            // Only the count drops; the entries stay readable through the span, as nothing is kept
            // before the table is filled.
            _openCount = first;
            var table = new Hashtable(members.Length / 2);
            for (var i = 0; i < members.Length; i += 2)
            {
                // The indexer lets the last of two equal names win, where Add would throw:
                // {"a":1,"a":2} gives 2.
                table[members[i]] = members[i + 1];
            }
            return table;
        }

        private ArrayList CloseList(int first)
        {
            var items = _open.AsSpan(first.._openCount);
            _openCount = first;
            var list = new ArrayList(items.Length);
            foreach (var item in items)
            {
                list.Add(item);
            }
            return list;
        }

        // The first character is taken for the opening quote. Null when the text ends before the closing one.
        private string ParseString(bool isName = false)
        {
            Peek(out _index);
            _index++;
            // Stays null until the first escape, so a string without one is cut out in one piece.
            // For a\nb the first round adds "a" and the line break, and the second adds "b".
            StringBuilder text = null;
            while (_index < _json.Length)
            {
                var rest = _json[_index..];
                var length = rest.IndexOfAny('"', '\\');
                if (length < 0)
                {
                    break;
                }
                _index += length + 1;
                if (rest[length] == '"')
                {
                    return text is null ? isName ? ShareName(rest[..length]) : new string(rest[..length]) : text.Append(rest[..length]).ToString();
                }
                text = (text ?? new StringBuilder()).Append(rest[..length]);
                if (!ParseEscape(text))
                {
                    break;
                }
            }
            // Both callers turn the null into a failure, and this index then becomes ErrorIndex.
            _index = _json.Length;
            return null;
        }

        private static string ShareName(ReadOnlySpan<char> name)
        {
            if (name.Length == 0)
            {
                return "";
            }
            // "id" goes to slot (2 * 7 + 105 * 3 + 100) % 256 = 173. Another name may sit there,
            // hence the comparison; the newcomer then takes the slot over.
            ref var place = ref s_names[(name.Length * 7 + name[0] * 3 + name[^1]) % s_names.Length];
            return place is { } known && name.SequenceEqual(known) ? known : place = new string(name);
        }

        /// <summary>
        /// Whole numbers are boxed as doubles too, which JsonFile.GetDoubleValue relies on: it
        /// unboxes nothing else.
        /// </summary>
        private static object ShareNumber(double number)
        {
            var bits = BitConverter.DoubleToInt64Bits(number);
            // The shift leaves the top eight bits, 0 to 255, so it must change along with the
            // length of s_numbers.
            ref var place = ref s_numbers[(int)((ulong)bits * 0x9E3779B97F4A7C15 >> 56)];
            // Comparing bits keeps 0 and -0 apart, which == would treat as equal.
            return place is { } known && BitConverter.DoubleToInt64Bits((double)known) == bits ? known : place = number;
        }

        private bool ParseEscape(StringBuilder text)
        {
            if (_index >= _json.Length)
            {
                return false;
            }
            switch (_json[_index++])
            {
                case var c and ('"' or '\\' or '/'):
                    text.Append(c);
                    break;
                case 'b':
                    text.Append('\b');
                    break;
                case 'f':
                    text.Append('\f');
                    break;
                case 'n':
                    text.Append('\n');
                    break;
                case 'r':
                    text.Append('\r');
                    break;
                case 't':
                    text.Append('\t');
                    break;
                case 'u':
                    if (_json.Length - _index < 4)
                    {
                        return false;
                    }
                    text.Append((char)ushort.Parse(_json.Slice(_index, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture));
                    _index += 4;
                    break;
            }
            return true;
        }

        private object ParseNumber()
        {
            const NumberStyles Styles = NumberStyles.AllowLeadingSign | NumberStyles.AllowTrailingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;
            if (TryParsePlainNumber(out var plain))
            {
                return ShareNumber(plain);
            }
            // A comma is no number character, so it ends the number even where the player's
            // language uses it as a decimal point.
            var length = _json[_index..].IndexOfAnyExcept(s_numberCharacters);
            var text = length < 0 ? _json[_index..] : _json.Slice(_index, length);
            // "1.234.567" fails here but is 1234567 in German, where points group the thousands.
            // If the second attempt fails too, its FormatException leaves through ReadRoot.
            if (!double.TryParse(text, Styles, CultureInfo.InvariantCulture, out var number))
            {
                // Old files hold numbers the way the player's language writes them.
                number = double.Parse(text, Styles | NumberStyles.AllowThousands, CultureInfo.CurrentCulture);
            }
            _index += text.Length;
            return ShareNumber(number);
        }

        // A few digits with a point or none: both parts of the quotient are exact, so it is the nearest float there is.
        private bool TryParsePlainNumber(out double number)
        {
            number = 0;
            var index = _index;
            var isNegative = _json[index] == '-';
            if (isNegative)
            {
                index++;
            }
            var start = index;
            var point = -1;
            var digits = 0L;
            for (; index < _json.Length; index++)
            {
                var c = _json[index];
                if (c is >= '0' and <= '9')
                {
                    // A long run of digits may overflow, but then the count is above ExactDigits
                    // and the result is dropped.
                    digits = digits * 10 + (c - '0');
                }
                else if (c == '.' && point < 0)
                {
                    point = index;
                }
                else if (c is '.' or '+' or '-' or 'e' or 'E')
                {
                    return false;
                }
                else
                {
                    break;
                }
            }
            // For "-12.50" there are 6 - 1 - 1 = 4 digits, and 1250 / 10^2 gives 12.5 before the
            // sign. A lone "-" has none and is left to the slower way.
            var count = index - start - (point < 0 ? 0 : 1);
            if (count is 0 or > ExactDigits)
            {
                return false;
            }
            // Moved only on success, so that ParseNumber can start again at the same character.
            _index = index;
            number = point < 0 ? digits : digits / s_powersOfTen[index - point - 1];
            if (isNegative)
            {
                number = -number;
            }
            return true;
        }

        // The next character that is no space, and where it stands; '\0' at the end.
        private readonly char Peek(out int index)
        {
            // _index stays where it is; callers move it once they accept the character.
            for (index = _index; index < _json.Length; index++)
            {
                if (_json[index] is not (' ' or '\t' or '\n' or '\r') and var c)
                {
                    return c;
                }
            }
            return '\0';
        }

        private readonly bool StartsToken(char c, int index)
            => c is '{' or '[' or ']' or ':' or '-' or (>= '0' and <= '9') || IsWord(index, "true") || IsWord(index, "false") || IsWord(index, "null");

        /// <summary>
        /// Compares the beginning only; what follows the word is left to the next step.
        /// </summary>
        private readonly bool IsWord(int index, string word) => _json[index..].StartsWith(word);

        /// <summary>
        /// Returns null as an object, so that a parser can fail in one expression and cast it to
        /// its own type.
        /// </summary>
        private object Fail()
        {
            _isBroken = true;
            return null;
        }
    }
}
