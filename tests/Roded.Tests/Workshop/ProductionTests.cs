using System.Linq;
using Engine.Objects;
using Roded.Workshop;

namespace Roded.Tests.Workshop;

public class ProductionTests : RodedTest
{
    [Fact]
    public void In_a_released_game_only_what_says_so_stays_below_a_safeguard()
    {
        var guarded = Make<ProductionSafeguard>("Guarded");
        _ = new SceneObject("Tool", guarded.Transform);
        Assert.Empty(guarded.Transform.Children);

        var kept = new SceneObject("Kept");
        var available = kept.AddComponent<ProductionAvailability>();
        var way = new SceneObject("Way", kept.Transform);
        var root = new SceneObject("Root", way.Transform);
        _ = new SceneObject("Leaf", root.Transform);
        _ = new SceneObject("Beside", way.Transform);
        _ = new SceneObject("Other", kept.Transform);
        available.AvailableRoots.Add(root.Transform);
        kept.Transform.SetParent(guarded.Transform);
        Assert.Equal(["Kept", "Way", "Root", "Leaf"], Names(kept.Transform));

        // Without any roots it is left alone.
        available.AvailableRoots.Clear();
        available.Execute();
        Assert.Equal(["Kept"], Names(kept.Transform));

        static string[] Names(Transform from) => [from.SceneObject.Name, .. from.Children.SelectMany(Names)];
    }

    [Fact]
    public void In_development_everything_stays() => DashboardTests.InDevelopment(static () =>
    {
        var guarded = Make<ProductionSafeguard>("Guarded");
        _ = new SceneObject("Tool", guarded.Transform);
        Assert.Single(guarded.Transform.Children);
    });
}
