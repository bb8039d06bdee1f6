/*
 * Checks the preparation of code before it runs: one test over the whole engine, one that follows
 * the calls of a single method. FindLowest serves as the sample and is only searched for calls,
 * not run.
 */
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine.Numbers;

namespace Engine.Tests;

public class CodeWarmUpTests
{
    [Fact]
    public void All_code_of_the_engine_can_be_made_ready_before_it_runs()
        => Assert.InRange(CodeWarmUp.Run([typeof(App).Assembly]), 3000, int.MaxValue);

    [Fact]
    public void Code_of_the_framework_is_found_for_the_types_it_is_called_with()
    {
        var calls = new GenericCalls();
        List<MethodBase> found = [typeof(CodeWarmUpTests).GetMethod(nameof(FindLowest), BindingFlags.Static | BindingFlags.NonPublic)!];
        // The list grows while it is walked, so each method found is searched in turn; a foreach
        // would throw here. It ends once FindNew has nothing new to give.
        for (var i = 0; i < found.Count; i++)
        {
            found.AddRange(calls.FindNew(found[i]));
        }
        // The first entry is the sample itself, which was put in by hand.
        var names = found.Skip(1).Select(static method => method.Name).ToArray();
        // Called there, called by that, and behind an interface.
        Assert.Empty(new[] { "Where", "ToArray", ".ctor", "MoveNext" }.Except(names));
        // The sample does call Sort, but on a list of strings, a reference type, and such a call
        // is expected to be left out.
        Assert.DoesNotContain("Sort", names);
        // The comparer that the framework chooses for them.
        Assert.Contains(found, static method => method.Name == "Equals" && method.DeclaringType!.GetGenericArguments() is [var type] && type == typeof(Vector3));
    }

    private static Vector3[] FindLowest(IEnumerable<Vector3> places, List<string> names)
    {
        names.Sort();
        return places.Where(static place => !EqualityComparer<Vector3>.Default.Equals(place, default)).ToArray();
    }
}
