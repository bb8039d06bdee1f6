using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Content;

/// <summary>The fields of a type that content can set. Loading, saving, the content check, copies and timelines all use this list.</summary>
public sealed class AuthoredType
{
    private static readonly ConcurrentDictionary<Type, AuthoredType> s_types = new();

    // Components have most of theirs from a few types, which are looked at once.
    private static readonly ConcurrentDictionary<Type, AuthoredMember[]> s_declared = new();

    // Lazy, as most types are never asked.
    private readonly Lazy<bool> _isPlain;
    private readonly Lazy<bool> _holdsOwnMembers;
    private readonly Dictionary<string, AuthoredMember> _byName = [];

    // Ignores upper and lower case, as content can't know how the code writes a name.
    private readonly Dictionary<string, AuthoredMember> _inAnyCase = new(StringComparer.OrdinalIgnoreCase);

    private AuthoredType(Type type)
    {
        Type = type;
        var chain = new Stack<Type>();
        for (var at = type; at is not null && at != typeof(object); at = at.BaseType)
        {
            chain.Push(at);
        }
        var members = new List<AuthoredMember>();
        foreach (var at in chain)
        {
            foreach (var member in s_declared.GetOrAdd(at, FindDeclared))
            {
                members.Add(member);
                _byName[member.Name] = member;
            }
        }
        // A member that a derived type declares again hides the older one.
        members.RemoveAll(member => _byName[member.Name] != member);
        foreach (var member in members)
        {
            _byName.TryAdd(member.ContentName, member);
            _inAnyCase.TryAdd(member.ContentName, member);
        }
        Members = members;
        PartName = members.Find(static member => CodeMarks.Has<PartNameAttribute>(member.Info));
        WordKind = Find<ContentWordsAttribute>(type)?.Kind;
        PhraseKind = Find<ContentPhrasesAttribute>(type)?.Kind;
        RowFields = Find<ContentRowAttribute>(type)?.Fields;
        ShortForm = Find<ContentFormAttribute>(type) is { } form ? (IShortForm)Activator.CreateInstance(form.Form)! : null;
        _holdsOwnMembers = new Lazy<bool>(() => !type.IsValueType && Array.Exists(type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy),
            field => type.IsAssignableFrom(field.FieldType)));
        _isPlain = new Lazy<bool>(() => type.IsPrimitive || type.IsEnum || type == typeof(string)
            || (type.IsValueType && !typeof(IValueCopy).IsAssignableFrom(type) && !typeof(IContentHooks).IsAssignableFrom(type) && members.TrueForAll(static member => Of(member.Type).IsPlain)));
    }

    public Type Type { get; }

    /// <summary>The text by which such a component is known, if it has one.</summary>
    public AuthoredMember? PartName { get; }

    /// <summary>Under which name files list short words for it, if it has any.</summary>
    public string? WordKind { get; }

    /// <summary>Under which name files list words that stand for one of its kind, with its type.</summary>
    public string? PhraseKind { get; }

    /// <summary>The fields of a row that stands for such a record, if one can.</summary>
    public string[]? RowFields { get; }

    /// <summary>Another form in which content may write it, if there is one.</summary>
    public IShortForm? ShortForm { get; }

    /// <summary>Base types first, each in the order of its code.</summary>
    public IReadOnlyList<AuthoredMember> Members { get; }

    /// <summary>
    /// A text-valued enumeration: its values are its own static members, one shared object each.
    /// Content names them, copies share them.
    /// </summary>
    public bool HoldsOwnMembers => _holdsOwnMembers.Value;

    /// <summary>The type consists only of numbers and texts, so its values can be copied directly.</summary>
    public bool IsPlain => _isPlain.Value;

    public static AuthoredType Of(Type type) => s_types.GetOrAdd(type, static t => new AuthoredType(t));

    private static TMark? Find<TMark>(Type type) where TMark : Attribute => CodeMarks.Inherits<TMark>(type) ? type.GetCustomAttribute<TMark>(inherit: true) : null;

    private static AuthoredMember[] FindDeclared(Type type)
    {
        const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        const BindingFlags Own = Public | BindingFlags.NonPublic;
        // Private fields and properties count only if they are marked. Most types have none, and the search for them is slow: whoever asks
        // for properties gets those of all base types made as well, and they stay.
        IEnumerable<MemberInfo> members = type.GetFields(CodeMarks.HasWithin<AuthoredAttribute>(type, out var isOnProperty) ? Own : Public);
        return [.. (isOnProperty ? type.GetProperties(Own).Concat(members) : members).Select(AuthoredMember.From).OfType<AuthoredMember>()];
    }

    public AuthoredMember? Find(string name) => _byName.GetValueOrDefault(name) ?? _inAnyCase.GetValueOrDefault(name);
}
