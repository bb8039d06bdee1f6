using System;
using System.Collections.Concurrent;
using System.Linq;
using System.Reflection;
using Engine.Objects;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Roded.Serialization;

/// <summary>
/// The types that files may name. As a file may come from anywhere, only data can be made from it: plain values, the usual collections,
/// and records of the engine and the code above it, whose classes must be marked as serializable.
/// </summary>
internal sealed class AllowedTypes : DefaultSerializationBinder
{
    // Names can stand inside names, and reading them without end would use up the stack.
    private const int LongestName = 1000;

    private static readonly Type[] s_plainTypes = [typeof(object), typeof(Version), typeof(Guid), typeof(Uri), typeof(TimeSpan), typeof(DateTimeOffset)];
    private static readonly ConcurrentDictionary<Assembly, bool> s_ownAssemblies = new();

    public override Type BindToType(string assemblyName, string typeName) => Check(base.BindToType(assemblyName, Check(typeName)));

    public override void BindToName(Type serializedType, out string assemblyName, out string typeName)
    {
        base.BindToName(Check(serializedType), out assemblyName, out typeName);
        Check(typeName);
    }

    public static string Check(string name)
        => name is not { Length: > LongestName } ? name : throw new JsonSerializationException($"{name[..50]}… is too long for the name of a type.");

    public static Type Check(Type type)
        => Allows(type) ? type : throw new JsonSerializationException($"{type} is no data that a file may hold.");

    public static bool Allows(Type type)
    {
        if (type.HasElementType)
        {
            return type.IsArray && Allows(type.GetElementType());
        }
        return type.GetGenericArguments().All(Allows) && (IsPlain(type) || IsOwnRecord(type));
    }

    private static bool IsPlain(Type type)
        => Type.GetTypeCode(type) != TypeCode.Object
            || Nullable.GetUnderlyingType(type) is not null
            || type.Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) == true
            || Array.IndexOf(s_plainTypes, type) >= 0;

    private static bool IsOwnRecord(Type type)
        => s_ownAssemblies.GetOrAdd(type.Assembly, static assembly => IsOwn(assembly.GetName()) || assembly.GetReferencedAssemblies().Any(IsOwn))
            && (type.IsValueType || type.IsAbstract || type.IsDefined(typeof(SerializableAttribute), inherit: false))
            && !typeof(EngineObject).IsAssignableFrom(type) && !typeof(Delegate).IsAssignableFrom(type) && !typeof(IDisposable).IsAssignableFrom(type);

    private static bool IsOwn(AssemblyName name) => name.Name == typeof(EngineObject).Assembly.GetName().Name;
}
