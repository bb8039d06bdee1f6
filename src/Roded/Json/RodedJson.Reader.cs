using System;
using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Text;

namespace Roded.Json;

public static partial class RodedJson
{
    private const int TokenNone = 0;
    private const int TokenCurlyOpen = 1;
    private const int TokenCurlyClose = 2;
    private const int TokenSquaredOpen = 3;
    private const int TokenSquaredClose = 4;
    private const int TokenColon = 5;
    private const int TokenComma = 6;
    private const int TokenString = 7;
    private const int TokenNumber = 8;
    private const int TokenTrue = 9;
    private const int TokenFalse = 10;
    private const int TokenNull = 11;

    private static readonly SearchValues<char> s_numberCharacters = SearchValues.Create("0123456789+-.eE");

    // Stops at the first thing that is wrong; whoever is on the way back out asks _isBroken.
    private ref struct Reader(ReadOnlySpan<char> json)
    {
        private readonly ReadOnlySpan<char> _json = json;

        // The same few names stand in most objects of a file, so each is kept once.
        private readonly string[] _names = new string[64];
        private int _index;
        private int _depth;
        private bool _isBroken;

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
                _isBroken = true;
                throw;
            }
        }

        private object ParseValue()
        {
            switch (LookAhead())
            {
                case TokenString:
                    return ParseString() ?? Fail();
                case TokenNumber:
                    return ParseNumber();
                case TokenCurlyOpen:
                    return ParseObject();
                case TokenSquaredOpen:
                    return ParseArray();
                case TokenTrue:
                    NextToken();
                    return true;
                case TokenFalse:
                    NextToken();
                    return false;
                case TokenNull:
                    NextToken();
                    return null;
                default:
                    return Fail();
            }
        }

        private Hashtable ParseObject()
        {
            NextToken();
            if (++_depth > DeepestNesting)
            {
                return (Hashtable)Fail();
            }
            // Room for a handful, or most tables would have to grow at once.
            var table = new Hashtable(4);
            while (true)
            {
                switch (LookAhead())
                {
                    case TokenComma:
                        NextToken();
                        continue;
                    case TokenCurlyClose:
                        NextToken();
                        _depth--;
                        return table;
                    case TokenNone:
                        return (Hashtable)Fail();
                }
                if (ParseString(isName: true) is not { } name || LookAhead() != TokenColon)
                {
                    return (Hashtable)Fail();
                }
                NextToken();
                var value = ParseValue();
                if (_isBroken)
                {
                    return null;
                }
                table[name] = value;
            }
        }

        private ArrayList ParseArray()
        {
            NextToken();
            if (++_depth > DeepestNesting)
            {
                return (ArrayList)Fail();
            }
            var list = new ArrayList();
            while (true)
            {
                switch (LookAhead())
                {
                    case TokenComma:
                        NextToken();
                        continue;
                    case TokenSquaredClose:
                        NextToken();
                        _depth--;
                        return list;
                }
                var value = ParseValue();
                if (_isBroken)
                {
                    return null;
                }
                list.Add(value);
            }
        }

        // Whatever stands first is taken for the opening quote. Null when the text ends before the closing one.
        private string ParseString(bool isName = false)
        {
            EatWhitespace();
            _index++;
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
            _index = _json.Length;
            return null;
        }

        private readonly string ShareName(ReadOnlySpan<char> name)
        {
            if (name.Length == 0)
            {
                return "";
            }
            ref var known = ref _names[(name.Length * 7 + name[0] * 3 + name[^1]) % _names.Length];
            return known is not null && name.SequenceEqual(known) ? known : known = new string(name);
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
            EatWhitespace();
            var end = GetLastIndexOfNumber();
            var text = _json[_index..end];
            if (!double.TryParse(text, Styles, CultureInfo.InvariantCulture, out var number))
            {
                // Old files hold numbers the way the player's language writes them.
                number = double.Parse(text, Styles | NumberStyles.AllowThousands, CultureInfo.CurrentCulture);
            }
            _index = end;
            return number;
        }

        private readonly int GetLastIndexOfNumber()
            => _json[_index..].IndexOfAnyExcept(s_numberCharacters) is var length and >= 0 ? _index + length : _json.Length;

        private void EatWhitespace()
        {
            while (_index < _json.Length && _json[_index] is ' ' or '\t' or '\n' or '\r')
            {
                _index++;
            }
        }

        private int LookAhead()
        {
            var index = _index;
            var token = NextToken();
            _index = index;
            return token;
        }

        private int NextToken()
        {
            EatWhitespace();
            if (_index >= _json.Length)
            {
                return TokenNone;
            }
            var token = _json[_index] switch
            {
                '{' => TokenCurlyOpen,
                '}' => TokenCurlyClose,
                '[' => TokenSquaredOpen,
                ']' => TokenSquaredClose,
                ':' => TokenColon,
                ',' => TokenComma,
                '"' => TokenString,
                '-' or (>= '0' and <= '9') => TokenNumber,
                _ => TokenNone,
            };
            if (token != TokenNone)
            {
                _index++;
                return token;
            }
            return NextWord("true", TokenTrue) ?? NextWord("false", TokenFalse) ?? NextWord("null", TokenNull) ?? TokenNone;
        }

        private int? NextWord(string word, int token)
        {
            if (!_json[_index..].StartsWith(word))
            {
                return null;
            }
            _index += word.Length;
            return token;
        }

        private object Fail()
        {
            _isBroken = true;
            return null;
        }
    }
}
