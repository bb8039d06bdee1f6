using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Reflection;
using Engine;
using Engine.Content;
using Engine.Frame;

namespace Roded.Platforms.Plugins;

/// <summary>
/// Calls the system's plug-ins, whose classes and methods are known by name: static methods here, the others on an object that
/// <see cref="Create"/> makes. Exceptions of a plug-in reach the caller.
/// </summary>
public sealed class Plugin
{
    private const BindingFlags Members = BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DoNotWrapExceptions;

    private static readonly Dictionary<string, Type> s_classes = [];

    private readonly object _target;

    private Plugin(object target) => _target = target;

    public static Plugin Create(string className) => new(Activator.CreateInstance(Find(className)));

    public static void CallStatic(string className, string method, params object[] arguments)
        => Invoke(Find(className), null, method, arguments);

    public static T CallStatic<T>(string className, string method, params object[] arguments)
        => (T)Invoke(Find(className), null, method, arguments);

    public static T GetStatic<T>(string className, string field)
        => (T)Find(className).InvokeMember(field, Members | BindingFlags.GetField | BindingFlags.GetProperty, null, null, null, CultureInfo.InvariantCulture);

    public void Call(string method, params object[] arguments) => Invoke(_target.GetType(), _target, method, arguments);

    public T Call<T>(string method, params object[] arguments) => (T)Invoke(_target.GetType(), _target, method, arguments);

    /// <summary>Lets another class answer to the name until the game starts anew.</summary>
    internal static void Replace(string className, Type type) => s_classes[className] = type;

    private static object Invoke(Type type, object target, string method, object[] arguments)
        => type.InvokeMember(method, Members | BindingFlags.InvokeMethod, null, target, arguments, CultureInfo.InvariantCulture);

    private static Type Find(string className)
        => s_classes.TryGetValue(className, out var type) ? type : throw new TypeLoadException($"There is no plug-in class \"{className}\".");

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        s_classes.Clear();
        foreach (var type in CodeMarks.Of(typeof(Plugin).Assembly).Find<PluginClassAttribute>().Cast<Type>())
        {
            s_classes[type.GetCustomAttribute<PluginClassAttribute>().Name] = type;
        }
        // The one class that is named after the game.
        s_classes[$"{App.Options.Identifier}.BuildConfig"] = typeof(BuildConfig);
    }
}
