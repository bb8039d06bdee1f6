using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Objects;

namespace ContentTool;

/// <summary>Finds the texts of components, which may be names of sounds, lines or states that are only looked for in the game.</summary>
internal static class Texts
{
    /// <summary>All texts of a component, each with its field, also those in lists and records.</summary>
    public static IEnumerable<(string Field, string Text)> Of(object record)
        => AuthoredType.Of(record.GetType()).Members.SelectMany(member => Of(member.ContentName, member.Get(record)));

    private static IEnumerable<(string Field, string Text)> Of(string field, object? value) => value switch
    {
        null or EngineObject => [],
        string text => [(field, text)],
        IDictionary => [],
        IEnumerable items => items.Cast<object?>().SelectMany(item => Of(field, item)),
        _ when value.GetType().IsPrimitive || value.GetType().IsEnum || AuthoredType.Of(value.GetType()).HoldsOwnMembers => [],
        _ => Of(value),
    };
}
