using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine.Objects;

namespace Roded.Types;

/// <summary>
/// An enumeration whose values travel as text: each member is one shared object in a public static field,
/// and its text is that field's name. Members compare by identity.
/// </summary>
public abstract class TypeSafeEnum
{
    private static readonly ConcurrentDictionary<Type, MemberList> s_typeDictionary = new();
    private static readonly ConcurrentDictionary<Type, IReadOnlyList<TypeSafeEnum>> s_distinctValues = new();
    private static readonly MemberList s_all = new();

    [Authored]
    private string _value = "";

    protected TypeSafeEnum()
    {
        s_typeDictionary.GetOrAdd(GetType(), static _ => new MemberList()).Add(this);
        s_all.Add(this);
    }

    /// <summary>Empty for one that no field of its own class holds.</summary>
    public string Value => string.IsNullOrEmpty(_value) ? GetValue() : _value;

    /// <summary>One instance for each text, of several the last one. The list doesn't change after the first request.</summary>
    public IReadOnlyList<TypeSafeEnum> Values => s_distinctValues.GetOrAdd(GetType(), InitializeDistinctValues);

    /// <summary>Searches every enumeration that was used before; the last one that was made wins.</summary>
    public static bool TryGetValue(string value, out TypeSafeEnum typeSafeEnum)
    {
        var members = s_all.Items;
        for (var i = members.Length - 1; i >= 0; i--)
        {
            if (members[i].Value == value)
            {
                typeSafeEnum = members[i];
                return true;
            }
        }
        typeSafeEnum = null;
        return false;
    }

    /// <summary>Searches one enumeration.</summary>
    public static bool TryGetCastedValue<T>(string value, out T typeSafeEnum) where T : TypeSafeEnum
    {
        // A conversion may be the first thing that happens to the class; its members must be there by then.
        RuntimeHelpers.RunClassConstructor(typeof(T).TypeHandle);
        if (s_typeDictionary.TryGetValue(typeof(T), out var members))
        {
            foreach (var member in members.Items)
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

    // Names all members of the class at once: the largest has well over a thousand.
    private string GetValue()
    {
        var type = GetType();
        foreach (var field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy))
        {
            if (typeof(TypeSafeEnum).IsAssignableFrom(field.FieldType)
                && field.GetValue(null) is TypeSafeEnum member && member.GetType() == type && string.IsNullOrEmpty(member._value))
            {
                member._value = field.Name;
            }
        }
        return _value ?? "";
    }

    private static List<TypeSafeEnum> InitializeDistinctValues(Type type)
    {
        var places = new Dictionary<string, int>();
        var members = s_typeDictionary[type].Items;
        for (var i = 0; i < members.Length; i++)
        {
            places[members[i].Value] = i;
        }
        var distinct = new List<TypeSafeEnum>();
        for (var i = 0; i < members.Length; i++)
        {
            if (places[members[i].Value] == i)
            {
                distinct.Add(members[i]);
            }
        }
        return distinct;
    }

    /// <summary>A list that only grows. It can be read while it grows, as content is read on several threads.</summary>
    private sealed class MemberList
    {
        private TypeSafeEnum[] _items = new TypeSafeEnum[16];
        private volatile int _count;

        public ReadOnlySpan<TypeSafeEnum> Items
        {
            get
            {
                var count = _count;
                return _items.AsSpan(0, count);
            }
        }

        public void Add(TypeSafeEnum member)
        {
            lock (this)
            {
                if (_count == _items.Length)
                {
                    var larger = new TypeSafeEnum[_count * 2];
                    _items.CopyTo(larger, 0);
                    _items = larger;
                }
                _items[_count] = member;
                _count++;
            }
        }
    }
}
