using Engine.Content;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Worlds;

namespace Play;

/// <summary>The pups in the stadium when a player arrives.</summary>
[Collection(Collection)]
public sealed class StadiumArrivalTests : TownInside
{
    [Fact]
    public void Who_comes_straight_from_town_has_an_opponent()
    {
        Start();
        Assert.Equal(CharacterName.DORVO, Pup.CharacterName);
        // The bikers of the town come at once, and ...
        var bikers = Locator.Get<TrailPackService>();
        AuthoredType.Of(typeof(TrailPackService)).Find("_comesAfter")!.Set(bikers, 0f);
        for (var seconds = 0; seconds < 20 && bikers.Character is not { HasInitialized: true, IsDeactivated: false }; seconds++)
        {
            Run(1);
        }
        Assert.False(bikers.Character.IsDeactivated);
        Assert.True(TravelTo(Location.Brumbo_Stadium));
        Assert.Equal(CharacterName.MOTO_DORVO, Pup.CharacterName);
        Assert.NotEqual(CharacterName.NONE, Locator.Get<TrophyProgressionService>().CurrentOpponentName);
        // ... are not in the stadium, where there is no ground for them.
        Run(1);
        Assert.True(bikers.Character.IsDeactivated);
    }
}
