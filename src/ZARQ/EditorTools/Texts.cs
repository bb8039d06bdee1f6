using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine.Content;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.EditorTools;

/// <summary>Finds the texts of components, which may be names of sounds, lines or states that are only looked for in the game.</summary>
public static class Texts
{
    /// <summary>All texts of a component, each with its field, also those in lists and records.</summary>
    public static IEnumerable<(string Field, string Text)> Of(object record)
        => Values(record).Where(static value => value.Value is string).Select(static value => (value.Field, (string)value.Value));

    /// <summary>All other objects and components that a component knows.</summary>
    public static IEnumerable<EngineObject> Known(object record) => Values(record).Select(static value => value.Value).OfType<EngineObject>();

    /// <summary>The constants of a class, without those of its bases.</summary>
    public static IEnumerable<string> ConstantsOf(Type type)
        => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(static field => field.IsLiteral && field.FieldType == typeof(string)).Select(static field => (string)field.GetRawConstantValue());

    private static IEnumerable<(string Field, object Value)> Values(object record)
        => AuthoredType.Of(record.GetType()).Members.SelectMany(member => Values(member.ContentName, member.Get(record)));

    private static IEnumerable<(string Field, object Value)> Values(string field, object value) => value switch
    {
        null or IDictionary => [],
        string or EngineObject => [(field, value)],
        TypeSafeEnum named => [(field, named.Value)],
        IEnumerable items => items.Cast<object>().SelectMany(item => Values(field, item)),
        _ when value.GetType().IsPrimitive || value.GetType().IsEnum || AuthoredType.Of(value.GetType()).HoldsOwnMembers => [],
        _ => Values(value),
    };
}
