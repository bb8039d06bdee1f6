using System;
using System.IO;
using System.Linq;
using Engine.Objects;
using Newtonsoft.Json;

namespace Roded.Serialization;

/// <summary>A type as files name it. The version of its assembly doesn't matter; if the assembly isn't loaded, there is no type.</summary>
[Serializable]
public sealed class SerializableType : IEquatable<SerializableType>
{
    [Authored]
    private string _assemblyName;

    [Authored]
    private string _typeName;

    public SerializableType()
    {
    }

    public SerializableType(Type value)
    {
        ArgumentNullException.ThrowIfNull(value);
        _assemblyName = value.Assembly.FullName;
        _typeName = value.FullName;
    }

    public string AssemblyName => _assemblyName;

    public string TypeName => _typeName;

    public static implicit operator SerializableType(Type value) => new(value);

    public static implicit operator Type(SerializableType value)
    {
        if (value is null || string.IsNullOrEmpty(value._typeName) || string.IsNullOrEmpty(value._assemblyName))
        {
            return null;
        }
        try
        {
            return Type.GetType(AllowedTypes.Check(value.ToString()),
                static wanted => AppDomain.CurrentDomain.GetAssemblies().FirstOrDefault(assembly => assembly.GetName().Name == wanted.Name),
                static (assembly, name, ignoreCase) => assembly?.GetType(name, throwOnError: false, ignoreCase));
        }
        catch (Exception exception) when (exception is ArgumentException or IOException or TypeLoadException or JsonException)
        {
            return null;
        }
    }

    public static bool operator ==(SerializableType a, SerializableType b) => a is null ? b is null : a.Equals(b);

    public static bool operator !=(SerializableType a, SerializableType b) => !(a == b);

    /// <summary>Letter case doesn't count.</summary>
    public bool Equals(SerializableType other)
        => other is not null
            && string.Equals(_assemblyName, other._assemblyName, StringComparison.OrdinalIgnoreCase)
            && string.Equals(_typeName, other._typeName, StringComparison.OrdinalIgnoreCase);

    public override bool Equals(object obj) => Equals(obj as SerializableType);

    public override int GetHashCode()
        => HashCode.Combine(StringComparer.OrdinalIgnoreCase.GetHashCode(_assemblyName ?? ""), StringComparer.OrdinalIgnoreCase.GetHashCode(_typeName ?? ""));

    public override string ToString() => $"{_typeName}, {_assemblyName}";
}
