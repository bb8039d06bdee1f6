using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace Engine.Objects;

/// <summary>Finds methods by name for text messages and remembers them.</summary>
internal static class Messages
{
    private static readonly Dictionary<(Type, string, Type?), MethodInfo?> s_methods = [];

    public static bool Send(SceneObject target, string method, object? argument)
    {
        var heard = false;
        foreach (var component in target.ComponentList.ToArray())
        {
            heard |= Send(component, method, argument);
        }
        return heard;
    }

    public static bool Send(SceneComponent target, string method, object? argument)
    {
        if (target.IsMissing || Find(target.GetType(), method, argument?.GetType()) is not { } found)
        {
            return false;
        }
        Guard.Run(target, (found, argument), static (component, call) => Invoke(component, call.found, call.argument));
        return true;
    }

    /// <summary>
    /// Finds a method or property by its name. Of several, the one that fits the argument is used, or else the one in the
    /// nearest class with the fewest arguments, at most one.
    /// </summary>
    public static MethodInfo? Find(Type type, string name, Type? argument = null)
    {
        if (!s_methods.TryGetValue((type, name, argument), out var method))
        {
            var candidates = new List<MethodInfo>();
            for (var at = type; at is not null; at = at.BaseType)
            {
                candidates.AddRange(at.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                    .Where(candidate => (candidate.Name == name || candidate.Name == "set_" + name) && !candidate.IsGenericMethodDefinition && candidate.GetParameters().Length <= 1)
                    .OrderBy(static candidate => candidate.GetParameters().Length));
            }
            method = candidates.Find(candidate => Takes(candidate, argument)) ?? candidates.FirstOrDefault();
            s_methods[(type, name, argument)] = method;
        }
        return method;
    }

    private static bool Takes(MethodInfo method, Type? argument)
        => argument is not null && method.GetParameters() is [var only] && only.ParameterType.IsAssignableFrom(argument);

    /// <summary>A message if a method that content calls on an object doesn't exist; otherwise null.</summary>
    public static string? FindMistake(EngineObject? target, string method)
    {
        IReadOnlyList<SceneComponent> listeners = target switch
        {
            SceneObject thing => thing.Components,
            Transform transform => transform.SceneObject.Components,
            SceneComponent component => [component],
            _ => [],
        };
        if (listeners.Count == 0 || listeners.Any(listener => Find(listener.GetType(), method) is not null))
        {
            return null;
        }
        var known = listeners.SelectMany(static listener => listener.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)).Select(static known => known.Name);
        return $"nobody on {target} hears \"{method}\"" + Content.Spelling.Suggest(method, known);
    }

    public static void Invoke(object target, MethodInfo method, object? argument)
    {
        var parameters = method.GetParameters();
        var arguments = parameters.Length == 0 ? null : new[] { Fit(argument, parameters[0]) };
        method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    private static object? Fit(object? argument, ParameterInfo parameter)
    {
        var type = parameter.ParameterType;
        if (argument is null)
        {
            return parameter.HasDefaultValue ? parameter.DefaultValue : type.IsValueType ? Activator.CreateInstance(type) : null;
        }
        return type.IsInstanceOfType(argument) ? argument
            : type.IsEnum ? Enum.Parse(type, argument.ToString()!)
            : Convert.ChangeType(argument, type, System.Globalization.CultureInfo.InvariantCulture);
    }
}
