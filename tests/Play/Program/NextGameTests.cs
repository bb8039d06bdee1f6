using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;

namespace Play;

/// <summary>Games follow each other in one process. A listener that an earlier game has left would do everything once more each time.</summary>
[Collection(Collection)]
public sealed class NextGameTests : TownInside
{
    private const BindingFlags AllStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [Fact]
    public void Nobody_listens_for_the_game_before()
    {
        var before = Play();
        var after = Play();
        Assert.NotEmpty(before);
        before.ForEach(known => after.Remove(known));
        Assert.Empty(after);
    }

    private List<string> Play()
    {
        Start();
        Run(1);
        App.End();
        return [.. FindListeners()];
    }

    private static IEnumerable<string> FindListeners()
        => from type in ZARQ.GameAssemblies.All.Prepend(typeof(App).Assembly).SelectMany(static assembly => assembly.GetTypes())
           where !type.ContainsGenericParameters
           from field in type.GetFields(AllStatic)
           where Array.Exists(type.GetEvents(AllStatic), happening => happening.EventHandlerType == field.FieldType)
           from listener in (field.GetValue(null) as Delegate)?.GetInvocationList() ?? []
           select $"{type.Name}.{field.Name}: {listener.Target?.GetType().Name}.{listener.Method.Name}";
}
