using System;
using System.Collections.Generic;
using System.Linq;

namespace Roded.Extensions;

/// <summary>Finds types among all that are loaded.</summary>
public static class AppDomainExtensions
{
    public static IReadOnlyList<Type> GetTypes(this AppDomain self, Predicate<Type> predicate)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(predicate);
        var found = new List<Type>();
        foreach (var assembly in self.GetAssemblies())
        {
            if (!assembly.IsDynamic)
            {
                found.AddRange(assembly.GetTypes().Where(type => predicate(type)));
            }
        }
        return found;
    }

    /// <summary>Interfaces count as abstract, so they take both flags to be found.</summary>
    public static IReadOnlyList<Type> GetInterfaceImplementations(this AppDomain self, Type interfaceType,
        bool includeAbstract = false, bool includeGeneric = false, bool includeInterface = false)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(interfaceType);
        if (!interfaceType.IsInterface)
        {
            throw new ArgumentException(nameof(interfaceType));
        }
        return self.GetTypes(type => (includeAbstract || !type.IsAbstract) && (includeGeneric || !type.IsGenericType)
            && (includeInterface || !type.IsInterface) && interfaceType.IsAssignableFrom(type));
    }

    public static IReadOnlyList<Type> GetInterfaceImplementations<T>(this AppDomain self,
        bool includeAbstract = false, bool includeGeneric = false, bool includeInterface = false)
    {
        ArgumentNullException.ThrowIfNull(self);
        if (!typeof(T).IsInterface)
        {
            throw new ArgumentException(nameof(T));
        }
        return self.GetInterfaceImplementations(typeof(T), includeAbstract, includeGeneric, includeInterface);
    }
}

/// <summary>Finds the base types of a type, and the types that derive from it.</summary>
public static class TypeExtensions
{
    public static Version GetAssemblyVersion(this Type self)
    {
        ArgumentNullException.ThrowIfNull(self);
        return self.Assembly.GetName().Version;
    }

    /// <summary>Everything that can stand for the type, itself included.</summary>
    public static Type[] GetDerivedTypes(this Type self) => [.. AppDomain.CurrentDomain.GetTypes(self.IsAssignableFrom)];

    public static IReadOnlyList<Type> GetSubclassTypes(this Type self, bool includeAbstract = false)
        => AppDomain.CurrentDomain.GetTypes(type => type.IsSubclassOf(self) && (includeAbstract || !type.IsAbstract));

    public static bool ImplementsRawGeneric(this Type self, Type baseType)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(baseType);
        return Array.Exists(self.GetInterfaces(), type => Raw(type) == baseType);
    }

    public static bool IsSubclassOfRawGeneric(this Type self, Type baseType)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(baseType);
        for (var type = self; type is not null && type != typeof(object); type = type.BaseType)
        {
            if (Raw(type) == baseType)
            {
                return true;
            }
        }
        return false;
    }

    private static Type Raw(Type type) => type.IsGenericType ? type.GetGenericTypeDefinition() : type;
}
