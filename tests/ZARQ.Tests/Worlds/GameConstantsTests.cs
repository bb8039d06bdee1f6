using System.Linq;
using ZARQ.Characters;
using ZARQ.Worlds;

namespace ZARQ.Tests.Worlds;

public sealed class GameConstantsTests : GameTest
{
    [Fact]
    public void Locations_belong_to_worlds()
    {
        Assert.Same(World.HARBOR_VALE, GameConstants.GetWorld(Location.Beach));
        Assert.Same(World.NONE, GameConstants.GetWorld(Location.SnowmanActivity));
        Assert.False(GameConstants.HasLocation(World.DEBUG_WORLD, Location.Spirehold));
        Assert.Equal((34, Location.Spirehold, Location.AeroliftWingholt), (GameConstants.ValidLocations.Count, GameConstants.ValidLocations[0], GameConstants.ValidLocations[^1]));
        Assert.Equal([World.HARBOR_VALE, World.TOLBO_MOUNTAIN, World.SAUR_VALE], GameConstants.ValidWorlds.Take(3));
        Assert.Equal(11, GameConstants.ValidWorlds.Count);
    }

    [Theory]
    [InlineData(CharacterName.DINO_TAMBLO, "HARBOR_VALE", CharacterName.TAMBLO)]
    [InlineData(CharacterName.TAMBLO, "SAUR_VALE", CharacterName.DINO_TAMBLO)]
    [InlineData(CharacterName.DORVO, "JUNGLE", CharacterName.DORVO)]
    [InlineData(CharacterName.LIRRA, "CORAL_REEF", CharacterName.AQUENNE_LIRRA)]
    [InlineData(CharacterName.NIVKA, "SAUR_VALE", CharacterName.NONE)]
    [InlineData(CharacterName.DORVO, "NONE", CharacterName.NONE)]
    [InlineData(CharacterName.MOTO_FERROX, "HARBOR_VALE", CharacterName.NONE)]
    public void Each_world_has_its_costume_for_a_pup(CharacterName pup, string world, CharacterName expected)
    {
        Assert.Equal(expected != CharacterName.NONE, GameConstants.GetCharacterNameForWorld(pup, world, out var found));
        Assert.Equal(expected, found);
    }

    [Theory]
    [InlineData(CharacterName.NIVKA, "HARBOR_VALE")]
    [InlineData(CharacterName.AQUENNE_DORVO, "AQUENNE")]
    [InlineData(CharacterName.MOTO_RUSKO, "BRUMBO")]
    [InlineData(CharacterName.JUNGLE_WENDRO, "JUNGLE")]
    public void A_pup_belongs_to_one_world(CharacterName pup, string world) => Assert.Equal(world, GameConstants.GetWorld(pup).Value);

    [Fact]
    public void Worlds_know_their_pups()
    {
        Assert.Null(GameConstants.GetAllCharactersOfWorld(World.NONE));
        Assert.Equal(GameConstants.AllCharacters, GameConstants.GetAllCharactersOfWorld(World.DEBUG_WORLD));
        Assert.Equal(10, GameConstants.GetAllCharactersOfWorld(World.HARBOR_VALE).Count);
        Assert.Equal(11, GameConstants.GetAllCharactersOfWorld(World.JUNGLE).Count);
        Assert.Equal(7, GameConstants.GetAllCharactersOfWorld(World.SAUR_VALE).Count);
        Assert.Equal((true, false, false), (GameConstants.HasCharacter(World.SAUR_VALE, CharacterName.DINO_TAMBLO), GameConstants.HasCharacter(World.SAUR_VALE, CharacterName.TAMBLO), GameConstants.HasCharacter(World.NONE, CharacterName.TAMBLO)));
    }

    [Theory]
    [InlineData("Tamblo", CharacterName.TAMBLO)]
    [InlineData("JetPrisma", CharacterName.JET_PRISMA)]
    [InlineData("AquenneMerrin", CharacterName.AQUENNE_MERRIN)]
    [InlineData("Nobody", CharacterName.NONE)]
    public void A_pack_opens_its_pup(string pack, CharacterName expected) => Assert.Equal(expected, ZARQStore.GetUnlockCharacterFromPackName(pack));
}
