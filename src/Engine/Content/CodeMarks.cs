using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.InteropServices;

namespace Engine.Content;

/// <summary>
/// Reads the types of an assembly and their attributes from its metadata. With reflection the runtime would have to load
/// ten thousand types first, which takes longer than loading a town.
/// </summary>
public sealed class CodeMarks
{
    // Null for those of the system, which can't know our attributes.
    private static readonly ConcurrentDictionary<Assembly, CodeMarks?> s_all = new();

    private readonly Assembly _assembly;

    // The key is the name of the attribute.
    private readonly Dictionary<string, HashSet<int>> _marked = [];

    // The types with such fields or properties, and whether there are properties among them.
    private readonly Dictionary<HashSet<int>, Dictionary<int, bool>> _within = [];

    private unsafe CodeMarks(Assembly assembly)
    {
        _assembly = assembly;
        if (!assembly.TryGetRawMetadata(out var start, out var length))
        {
            throw new NotSupportedException($"{assembly} was made while the game runs; content can't name its types.");
        }
        var written = new MetadataReader(start, length);
        var names = new Dictionary<EntityHandle, HashSet<int>?>();
        foreach (var handle in written.CustomAttributes)
        {
            var mark = written.GetCustomAttribute(handle);
            if (!names.TryGetValue(mark.Constructor, out var marked))
            {
                names[mark.Constructor] = marked = Find(written, mark.Constructor);
            }
            if (marked is not null)
            {
                marked.Add(MetadataTokens.GetToken(mark.Parent));
                if (OwnerOf(written, mark.Parent) is { IsNil: false } owner)
                {
                    CollectionsMarshal.GetValueRefOrAddDefault(_within[marked], MetadataTokens.GetToken(owner), out _) |= mark.Parent.Kind == HandleKind.PropertyDefinition;
                }
            }
        }
        Types = [.. written.TypeDefinitions.Select(handle => Read(written, handle))];
    }

    /// <summary>A type that isn't loaded yet. It is a class, as generic lists of structs would have to be compiled at each start.</summary>
    /// <param name="IsMade">Instances can exist: the type is no interface, abstract or generic.</param>
    /// <param name="Bases">The short names of its direct base class and interfaces.</param>
    public sealed record Known(Assembly Assembly, string Name, string[] Bases, bool IsMade, int Token)
    {
        public Type Load() => Assembly.ManifestModule.ResolveType(Token);
    }

    /// <summary>All of the assembly, in the order of its code.</summary>
    public IReadOnlyList<Known> Types { get; }

    public static CodeMarks Of(Assembly assembly) => Find(assembly) ?? throw new ArgumentException($"{assembly} is the system's own.");

    private static CodeMarks? Find(Assembly assembly)
        => s_all.GetOrAdd(assembly, static read => read.GetName().Name!.StartsWith("System.", StringComparison.Ordinal) ? null : new CodeMarks(read));

    /// <summary>Whether a type or member has this attribute of ours itself.</summary>
    public static bool Has<TMark>(MemberInfo member) where TMark : Attribute
        => Find(member.Module.Assembly) is { } code && code._marked.TryGetValue(typeof(TMark).Name, out var marked) && marked.Contains(member.MetadataToken);

    /// <summary>Whether a field or property that a type declares has it.</summary>
    /// <param name="isOnProperty">A property does.</param>
    public static bool HasWithin<TMark>(Type type, out bool isOnProperty) where TMark : Attribute
    {
        isOnProperty = false;
        return Find(type.Assembly) is { } code && code._marked.TryGetValue(typeof(TMark).Name, out var marked) && code._within[marked].TryGetValue(type.MetadataToken, out isOnProperty);
    }

    /// <summary>Whether a type or one that it derives from has it.</summary>
    public static bool Inherits<TMark>(Type type) where TMark : Attribute
    {
        for (var at = type; at is not null; at = at.BaseType)
        {
            if (Has<TMark>(at))
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>All members with an attribute.</summary>
    public IEnumerable<MemberInfo> Find<TMark>() where TMark : Attribute
        => _marked.TryGetValue(typeof(TMark).Name, out var marked) ? marked.Select(token => _assembly.ManifestModule.ResolveMember(token)!) : [];

    private HashSet<int>? Find(MetadataReader written, EntityHandle constructor)
    {
        var type = constructor.Kind == HandleKind.MethodDefinition ? written.GetMethodDefinition((MethodDefinitionHandle)constructor).GetDeclaringType() : written.GetMemberReference((MemberReferenceHandle)constructor).Parent;
        if (NameOf(written, type) is not { } name || name.StartsWith("System.", StringComparison.Ordinal))
        {
            return null;
        }
        name = name[(name.LastIndexOf('.') + 1)..];
        if (!_marked.TryGetValue(name, out var marked))
        {
            _within[_marked[name] = marked = []] = [];
        }
        return marked;
    }

    private static TypeDefinitionHandle OwnerOf(MetadataReader written, EntityHandle member) => member.Kind switch
    {
        HandleKind.FieldDefinition => written.GetFieldDefinition((FieldDefinitionHandle)member).GetDeclaringType(),
        HandleKind.PropertyDefinition when written.GetPropertyDefinition((PropertyDefinitionHandle)member).GetAccessors() is var methods
            => written.GetMethodDefinition(methods.Getter.IsNil ? methods.Setter : methods.Getter).GetDeclaringType(),
        _ => default,
    };

    private Known Read(MetadataReader written, TypeDefinitionHandle handle)
    {
        var type = written.GetTypeDefinition(handle);
        EntityHandle[] bases = [type.BaseType, .. type.GetInterfaceImplementations().Select(one => written.GetInterfaceImplementation(one).Interface)];
        return new(_assembly, written.GetString(type.Name), [.. bases.Where(static one => !one.IsNil).Select(one => NameOf(written, one)?.Split('.')[^1]).OfType<string>()],
            (type.Attributes & TypeAttributes.Abstract) == 0 && type.GetGenericParameters().Count == 0, MetadataTokens.GetToken(handle));
    }

    private static string? NameOf(MetadataReader written, EntityHandle type)
    {
        var (space, name) = type.Kind switch
        {
            HandleKind.TypeDefinition when written.GetTypeDefinition((TypeDefinitionHandle)type) is var own => (own.Namespace, own.Name),
            HandleKind.TypeReference when written.GetTypeReference((TypeReferenceHandle)type) is var other => (other.Namespace, other.Name),
            _ => default,
        };
        return name.IsNil ? null : space.IsNil ? written.GetString(name) : $"{written.GetString(space)}.{written.GetString(name)}";
    }
}
