using System;
using System.Collections.Generic;
using System.Reflection;
using Engine.Objects;

namespace Roded.Types;

/// <summary>
/// An enumeration whose values travel as text: each member is one shared object in a public static field,
/// and its text is that field's name. Members compare by identity.
/// </summary>
public abstract class TypeSafeEnum
{
    private static readonly Dictionary<Type, List<TypeSafeEnum>> s_typeDictionary = [];
    private static readonly Dictionary<Type, List<TypeSafeEnum>> s_distinctValues = [];

    [Authored]
    private string _value = "";

    protected TypeSafeEnum()
    {
        if (!s_typeDictionary.TryGetValue(GetType(), out var members))
        {
            s_typeDictionary[GetType()] = members = [];
        }
        members.Add(this);
    }

    public string Value
    {
        get
        {
            if (string.IsNullOrEmpty(_value))
            {
                _value = GetValue();
            }
            return _value;
        }
    }

    /// <summary>One instance for each text, the last one made; fixed at the first request.</summary>
    public IReadOnlyList<TypeSafeEnum> Values
    {
        get
        {
            InitializeDistinctValues();
            return s_distinctValues[GetType()];
        }
    }

    /// <summary>Searches every enumeration; the last one that was made wins.</summary>
    public static bool TryGetValue(string value, out TypeSafeEnum typeSafeEnum)
    {
        typeSafeEnum = null;
        foreach (var members in s_typeDictionary.Values)
        {
            foreach (var member in members)
            {
                if (member.Value == value)
                {
                    typeSafeEnum = member;
                }
            }
        }
        return typeSafeEnum is not null;
    }

    /// <summary>Searches one enumeration, which must have been used before.</summary>
    public static bool TryGetCastedValue<T>(string value, out T typeSafeEnum) where T : TypeSafeEnum
    {
        if (s_typeDictionary.TryGetValue(typeof(T), out var members))
        {
            foreach (var member in members)
            {
                if (member.Value == value)
                {
                    typeSafeEnum = (T)member;
                    return true;
                }
            }
        }
        typeSafeEnum = null;
        return false;
    }

    public static implicit operator string(TypeSafeEnum typeSafeEnum) => typeSafeEnum?.Value;

    public static implicit operator TypeSafeEnum(string value) => ImplicitOperator(value);

    public override string ToString() => Value;

    protected static TypeSafeEnum ImplicitOperator(string value)
        => TryGetValue(value, out var found) ? found : throw new InvalidCastException();

    protected static T CastedImplicitOperator<T>(string value) where T : TypeSafeEnum
        => TryGetCastedValue<T>(value, out var found) ? found : throw new InvalidCastException();

    private string GetValue()
    {
        foreach (var field in GetType().GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy))
        {
            if (typeof(TypeSafeEnum).IsAssignableFrom(field.FieldType) && ReferenceEquals(field.GetValue(null), this))
            {
                return field.Name;
            }
        }
        return "";
    }

    private void InitializeDistinctValues()
    {
        if (s_distinctValues.ContainsKey(GetType()))
        {
            return;
        }
        var distinct = new List<TypeSafeEnum>(s_typeDictionary[GetType()]);
        for (var i = 0; i < distinct.Count; i++)
        {
            if (distinct.FindIndex(i + 1, later => later.Value == distinct[i].Value) >= 0)
            {
                distinct.RemoveAt(i--);
            }
        }
        s_distinctValues[GetType()] = distinct;
    }
}
