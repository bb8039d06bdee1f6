/*
 * Compares saved values with those that an entry expects. IsAnyValid needs one fitting pair and
 * IsAllValid needs them all; both leave the test of a pair to IsExpectedValue, which reads the key
 * from the SaveManager as the type the pair names.
 */
using System.Collections;
using System.Linq;
using Roded.Extensions;
using Roded.Saving;

namespace Roded.Configurations.Filtering;

/// <summary>Entries for players whose save holds certain values.</summary>
public sealed class SaveManagerFilter : AnyAllFilter
{
    public enum EValueTypes
    {
        Int = 0,
        Float = 1,
        Bool = 2,
        String = 3,
    }

    protected override AnyAllKeys AnyAllFilterKeys { get; } = new SaveManagerFilterKeys();

    /// <summary>
    /// Elements that aren't tables are passed over, and an empty list gives false.
    /// </summary>
    protected override bool IsAnyValid(ArrayList list) => list.OfType<Hashtable>().Any(IsExpectedValue);

    /// <summary>
    /// Nulls are passed over, but any other element that isn't a table fails the whole list. An
    /// empty list gives true.
    /// </summary>
    protected override bool IsAllValid(ArrayList list)
        => list.Cast<object>().Where(static element => element is not null).All(static element => element is Hashtable pair && IsExpectedValue(pair));

    private static bool IsExpectedValue(Hashtable pair)
    {
        var saves = SaveManager.Instance;
        var key = pair.GetValue(SaveManagerFilterKeys.Key, "");
        // A key that isn't saved never matches. Without this check it could pass as the default 0
        // when 0 is expected.
        if (!Alive(saves) || string.IsNullOrEmpty(key) || !(saves.ContainsKey(key) || saves.ContainsEncryptedKey(key)))
        {
            return false;
        }
        const string expected = SaveManagerFilterKeys.ExpectedValue;
        // A pair without a type is compared as Int. Without an expected value, numbers are
        // compared with 0 and Bool with false, but text with null. Floats must be exactly equal.
        return pair.GetValue(SaveManagerFilterKeys.ValueType, EValueTypes.Int) switch
        {
            EValueTypes.Int => saves.Load(key, 0) == pair.GetValue(expected, 0),
            EValueTypes.Float => saves.Load(key, 0f).Equals(pair.GetValue(expected, 0f)),
            EValueTypes.Bool => saves.Load(key, false) == pair.GetValue(expected, false),
            _ => saves.Load(key, "") == pair.GetValue<string>(expected, null),
        };
    }

    private sealed class SaveManagerFilterKeys : AnyAllKeys
    {
        public const string Key = "Key";
        public const string ValueType = "ValueType";
        public const string ExpectedValue = "ExpectedValue";

        public override string AnyKey => "AnyKeyValuePairs";

        public override string AllKey => "AllKeyValuePairs";
    }
}
