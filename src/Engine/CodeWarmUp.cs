using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Threading;

namespace Engine;

/// <summary>
/// Has all code translated for this machine while the first screens are looked at. Otherwise that happens when it first runs,
/// thousands of methods in the one frame in which a place comes to life, and the picture stands still meanwhile.
/// </summary>
internal static class CodeWarmUp
{
    public static void Begin(IEnumerable<Assembly> assemblies)
        => new Thread(() => Run(assemblies)) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "Code" }.Start();

    /// <summary>How many methods are ready now.</summary>
    internal static int Run(IEnumerable<Assembly> assemblies)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var ready = 0;
        foreach (var type in assemblies.SelectMany(static assembly => assembly.GetTypes()).Where(static type => !type.ContainsGenericParameters))
        {
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own & ~BindingFlags.Static)))
            {
                if (!method.IsAbstract && !method.ContainsGenericParameters)
                {
                    try
                    {
                        RuntimeHelpers.PrepareMethod(method.MethodHandle);
                        ready++;
                    }
                    catch (Exception exception) when (exception is not OutOfMemoryException)
                    {
                        // Whoever calls it hears of it.
                    }
                }
            }
        }
        return ready;
    }
}
