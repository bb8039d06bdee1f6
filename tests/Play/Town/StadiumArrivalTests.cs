using Engine;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Worlds;

namespace Play;

/// <summary>Whom one meets in the stadium.</summary>
[Collection(Collection)]
public sealed class StadiumArrivalTests : TownInside
{
    [Fact]
    public void Who_comes_straight_from_town_has_an_opponent()
    {
        Start();
        Assert.Equal(CharacterName.DORVO, Pup.CharacterName);
        Assert.True(TravelTo(Location.Brumbo_Stadium));
        Assert.Equal(CharacterName.MOTO_DORVO, Pup.CharacterName);
        Assert.NotEqual(CharacterName.NONE, Locator.Get<TrophyProgressionService>().CurrentOpponentName);
    }
}
