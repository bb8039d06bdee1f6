using System;
using System.Collections.Generic;
using System.Linq;

namespace Roded.Saving.Cloud;

/// <summary>Values that the account server keeps together.</summary>
[Serializable]
public sealed class TableKey
{
    public const string WildcardCharacter = "*";

    /// <summary>An answer with more keys is wrong.</summary>
    public const int MostKeys = 500;

    private const int LongestKeyName = 64;

    public string TableName = "";
    public List<KeyValue> SaveKeys = [];

    public static bool IsWildcard(string keyName) => keyName.Contains(WildcardCharacter, StringComparison.Ordinal);

    /// <summary>A star stands for anything before or behind the rest of the name.</summary>
    public static bool IsKeyWildcardValid(string wildcard, string keyName)
    {
        var stem = wildcard.Replace(WildcardCharacter, "", StringComparison.Ordinal);
        return (wildcard.EndsWith(WildcardCharacter, StringComparison.Ordinal) && keyName.StartsWith(stem, StringComparison.Ordinal))
            || (wildcard.StartsWith(WildcardCharacter, StringComparison.Ordinal) && keyName.EndsWith(stem, StringComparison.Ordinal));
    }

    /// <summary>Whether a server may send this key: those that the game itself makes from a name with a star are short and plain.</summary>
    public static bool IsPlainName(string keyName) => keyName.Length is > 0 and <= LongestKeyName && keyName.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-' or '.');

    public KeyValue GetKeyValue(string keyName) => SaveKeys.Find(key => key.KeyName == keyName);

    public bool ContainsKey(string keyName) => GetKeyValue(keyName) is not null;

    public KeyValue GetWildcardKeyValue(string keyName) => SaveKeys.Find(key => key.IsWildcard && IsKeyWildcardValid(key.KeyName, keyName));

    public override string ToString() => $"\"Table\": \"{TableName}\"" + (SaveKeys.Count > 0 ? ", \"Keys\": " : "") + string.Concat(SaveKeys.Select(static key => ", " + key));
}
