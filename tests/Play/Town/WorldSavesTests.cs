using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Device;
using Engine.Numbers;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Worlds;
using ZARQ.WorldObjects;

namespace Play;

/// <summary>The states of one world stay, whatever happens in another.</summary>
[Collection(Collection)]
public sealed class WorldSavesTests : TownInside
{
    [Fact]
    public void Each_world_keeps_what_was_eaten_there_side_by_side()
    {
        Start();
        var home = Eat(2);
        Assert.True(TravelTo(Location.Saurvale_Hub));
        // Treats that are eaten in the valley count towards its own gifts.
        var valley = Eat(3);
        Assert.InRange(valley.Meter, 3, 9);
        App.End();
        Assert.True(UserFiles.Exists("Saurvale_HubSave.dat"));

        Start();
        Assert.Equal(home.Meter, Meter);
        Assert.Empty(Lying().Intersect(home.Eaten));
        Assert.True(TravelTo(Location.Saurvale_Hub));
        Run(1);
        Assert.NotEmpty(Lying());
        Assert.Empty(Lying().Intersect(valley.Eaten));
        Assert.Equal(valley.Meter, Meter);
        Assert.Empty(Remains());
    }

    private static int Meter => Locator.Get<CharacterProgressionService>().CurrentTreatCount();

    private (HashSet<string> Eaten, int Meter) Eat(int count)
    {
        Run(1);
        var before = Lying().ToHashSet();
        for (var i = 0; i < 12 && before.Except(Lying()).Count() < count; i++)
        {
            var next = FindAll<TreatController>().Where(static treat => !treat.IsCollected).MinBy(static treat => Vector3.Distance(treat.Transform.Position, Pup.Transform.Position));
            Drive(next!.Transform.Position, 3);
            Run(1);
        }
        Run(2);
        Assert.Empty(Remains());
        var eaten = before.Except(Lying()).ToHashSet();
        Assert.True(eaten.Count >= count, $"{eaten.Count} eaten");
        return (eaten, Meter);
    }

    private static IEnumerable<string> Lying() => FindAll<TreatController>().Where(static treat => !treat.IsCollected).Select(static treat => treat.SceneObject.Name);

    // For these a child would drive there in vain.
    private static IEnumerable<TreatController> Remains() => FindAll<TreatController>().Where(static treat => treat.IsCollected && treat.HasVisual);
}
