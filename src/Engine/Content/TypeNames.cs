using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace Engine.Content;

/// <summary>
/// The types that content may name, by their short names, or with as much of their namespace as tells them apart from
/// others: "Shops.Twin".
/// </summary>
public static class TypeNames
{
    private static readonly ConcurrentDictionary<(string, Type), Type?> s_found = new();
    private static Lazy<Dictionary<string, List<Lazy<Type>>>> s_byShortName = new(Collect);
    private static Lazy<Dictionary<string, (Type, ObjectWordAttribute)>> s_words = new(CollectWords);
    private static IReadOnlyList<Assembly> s_assemblies = [typeof(TypeNames).Assembly];

    /// <summary>All types of the engine and the game, lowest floor first.</summary>
    public static IEnumerable<Type> All => s_assemblies.SelectMany(static assembly => assembly.GetTypes());

    /// <summary>All types of which there can be one and that are of a kind, a base or an interface, found without loading the others.</summary>
    public static IEnumerable<Type> DerivedFrom(Type wanted)
    {
        var all = s_assemblies.SelectMany(static assembly => CodeMarks.Of(assembly).Types).ToArray();
        HashSet<string> names = [wanted.Name];
        for (var before = 0; before < names.Count;)
        {
            before = names.Count;
            names.UnionWith(all.Where(type => Array.Exists(type.Bases, names.Contains)).Select(static type => type.Name).ToArray());
        }
        return all.Where(type => type.IsMade && names.Contains(type.Name)).Select(static type => type.Load()).Where(wanted.IsAssignableFrom);
    }

    /// <summary>The type with that full name, found without loading the others; null when there is none.</summary>
    public static Type? Find(string fullName) => s_assemblies.Select(assembly => assembly.GetType(fullName)).FirstOrDefault(static type => type is not null);

    /// <summary>The type of that name that can stand for the wanted one, or null. Several of one short name need their full names.</summary>
    public static Type? Find(string name, Type wanted)
    {
        if (!s_found.TryGetValue((name, wanted), out var type))
        {
            s_byShortName.Value.TryGetValue(name[(name.LastIndexOf('.') + 1)..], out var candidates);
            var fitting = candidates?.FindAll(candidate => IsCalled(candidate.Value, name) && wanted.IsAssignableFrom(candidate.Value)) ?? [];
            s_found[(name, wanted)] = type = fitting is [var only] ? only.Value : null;
        }
        return type;
    }

    private static bool IsCalled(Type type, string name)
        => type.Name == name || (type.FullName is { } full && full.EndsWith(name, StringComparison.Ordinal) && (full.Length == name.Length || full[^(name.Length + 1)] == '.'));

    /// <summary>For a message: types with a similar name, or the full names if several types share a short one.</summary>
    internal static string Suggest(string name, Type wanted)
    {
        var fitting = s_byShortName.Value.Values.SelectMany(static types => types).Select(static type => type.Value).Where(wanted.IsAssignableFrom).ToArray();
        var alike = Array.FindAll(fitting, type => type.Name == name);
        return alike.Length > 1
            ? $" alone; say which: {string.Join(" or ", alike.Select(static type => $"\"{type.FullName}\""))}"
            : Spelling.Suggest(name, fitting.Select(static type => type.Name));
    }

    /// <summary>The words for fields of components that objects can set directly.</summary>
    internal static IEnumerable<string> Words => s_words.Value.Keys;

    /// <summary>The component whose field an object sets with a word, or null.</summary>
    internal static (Type Component, ObjectWordAttribute Word)? FindWord(string word) => s_words.Value.TryGetValue(word, out var found) ? found : null;

    /// <summary>The name of a type in content: the short one if it is unique among the allowed types.</summary>
    public static string NameOf(Type type, Type wanted) => Find(type.Name, wanted) == type ? type.Name : type.FullName ?? type.Name;

    internal static void SetAssemblies(IEnumerable<Assembly> assemblies)
    {
        s_assemblies = [.. assemblies];
        s_found.Clear();
        s_byShortName = new(Collect);
        s_words = new(CollectWords);
    }

    private static Dictionary<string, (Type, ObjectWordAttribute)> CollectWords()
        => s_assemblies.SelectMany(static assembly => CodeMarks.Of(assembly).Find<ObjectWordAttribute>()).Cast<Type>()
            .Select(static type => (type, word: type.GetCustomAttribute<ObjectWordAttribute>(inherit: false)!)).ToDictionary(static entry => entry.word.Word);

    private static Dictionary<string, List<Lazy<Type>>> Collect()
    {
        var types = new Dictionary<string, List<Lazy<Type>>>();
        foreach (var code in s_assemblies.Select(CodeMarks.Of))
        {
            // Only types that content can make: no interfaces, no abstract types and none from the compiler.
            foreach (var type in code.Types.Where(static type => type.IsMade && !type.Name.Contains('<')))
            {
                if (!types.TryGetValue(type.Name, out var list))
                {
                    types[type.Name] = list = [];
                }
                list.Add(new(type.Load));
            }
        }
        return types;
    }
}
