using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Threading;
using Engine.Content;
using Engine.Objects;

namespace Engine;

/// <summary>
/// Has all code translated for this machine while the first screens are looked at. Otherwise that happens when it first runs,
/// thousands of methods in the one frame in which a place comes to life, and the picture stands still meanwhile.
/// </summary>
internal static class CodeWarmUp
{
    /// <summary>Far more than there are, since some generic code calls itself for ever larger types.</summary>
    private const int MostMethods = 200_000;

    /// <summary>All assemblies of the running game.</summary>
    internal static IEnumerable<Assembly> Game => [typeof(App).Assembly, .. App.Options.Assemblies, Physics.Simulation.Library];

    public static void Begin()
        => new Thread(() => Run(Game)) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "Code" }.Start();

    /// <summary>How many methods are ready now.</summary>
    internal static int Run(IEnumerable<Assembly> assemblies)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var methods = assemblies.SelectMany(static assembly => assembly.GetTypes())
            .SelectMany(static type => type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
            .Where(static method => !method.IsAbstract && !method.ContainsGenericParameters);
        var calls = new GenericCalls();
        var waiting = new Queue<MethodBase>(FindFillers(assemblies, calls).Concat(methods));
        var ready = 0;
        while (ready < MostMethods && waiting.TryDequeue(out var method))
        {
            try
            {
                // A virtual method without an address to call would not be compiled.
                method.MethodHandle.GetFunctionPointer();
                RuntimeHelpers.PrepareMethod(method.MethodHandle, Array.ConvertAll(GenericCalls.TypesOf(method), static type => type.TypeHandle));
                ready++;
                foreach (var called in calls.FindNew(method))
                {
                    waiting.Enqueue(called);
                }
            }
            catch (Exception exception) when (exception is not OutOfMemoryException)
            {
                // Calling the method throws this again.
            }
        }
        return ready;
    }

    // The methods that fill fields with values from content, for each type of value.
    private static IEnumerable<MethodBase> FindFillers(IEnumerable<Assembly> assemblies, GenericCalls calls)
    {
        var members = assemblies.SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => (type.IsSubclassOf(typeof(SceneComponent)) || type.IsSubclassOf(typeof(DataAsset))) && !type.ContainsGenericParameters)
            .SelectMany(static type => AuthoredType.Of(type).Members).DistinctBy(static member => member.Type);
        return members.SelectMany(member => calls.FindNew(member.Type).Concat(PropertyAccess.MethodsFor(member.Type)));
    }
}
