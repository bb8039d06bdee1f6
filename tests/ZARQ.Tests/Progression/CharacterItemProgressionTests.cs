using System;
using System.Linq;
using Engine.Assets;
using Roded.Configurations;
using Roded.Saving;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.Progression;

/// <summary>Dorvo and Tambo collect together, Nivka on her mountain for herself.</summary>
public sealed class CharacterItemProgressionTests : GameTest
{
    public CharacterItemProgressionTests()
    {
        SaveManager.PrewarmInstance();
        Locator.Set(Make<CharacterProgressionService>());
    }

    [Theory]
    [InlineData(0, 0, "slide")]
    [InlineData(1, 0, "bell")]
    // Two at once, as the tutorial gives them: what is there already is never the next prize.
    [InlineData(2, 0, "swing")]
    [InlineData(2, 1, null)]
    // Somebody has edited the saves.
    [InlineData(int.MinValue, 0, "slide")]
    public void Who_shares_treats_unlocks_in_one_order(int ofDorvo, int ofTamblo, string next)
    {
        SaveManager.Instance.Save("LinearProgressionIndex", Math.Min(ofDorvo, 0), true);
        var list = Load("slide bell swing");
        Assert.Equal("slide", list.GetNextItemToUnlock((int)CharacterName.DORVO, out _));
        Unlock(CharacterName.DORVO, ofDorvo);
        Unlock(CharacterName.TAMBLO, ofTamblo);
        Assert.Equal(next, list.GetNextItemToUnlock((int)CharacterName.DORVO, out var inGift));
        Assert.Equal(next is null ? null : next + " in gift", inGift);
        Assert.Equal(next is null, list.HasUnlockedAllRewards((int)CharacterName.TAMBLO));
        Assert.Equal(ofDorvo > 0 ? 0 : (int)CharacterName.DORVO, list.ItemIsLockedBy("slide"));
        Assert.Equal(ofDorvo < 2, list.IsTypeLocked(LockedItemController.LockedByType.BENCHES));
    }

    [Fact]
    public void Who_has_a_place_of_its_own_unlocks_its_own()
    {
        var list = Load("slide bell swing");
        Assert.Equal("sled", list.GetNextItemToUnlock((int)CharacterName.NIVKA, out _));
        list.UnlockItem("sled");
        Assert.True(list.HasUnlockedAllRewards((int)CharacterName.NIVKA));
        Assert.Equal(["sled"], list.GetUnlockedRewardNames(CharacterName.NIVKA));
    }

    [Fact]
    public void Who_is_given_a_prize_has_those_before_it_too()
    {
        var list = Load("slide bell swing");
        Locator.Get<CharacterProgressionService>().SetPrizeIndex(1, CharacterName.DORVO);
        Assert.Equal("swing", list.GetNextItemToUnlock((int)CharacterName.DORVO, out _));
    }

    [Fact]
    public void More_stars_are_worth_more_treats()
    {
        Write("Configs/Configurations.json", """{ "Highscore1StarTreats": 1, "Highscore2StarTreats": 3, "Highscore3StarTreats": 5 }""");
        ConfigurationManager.Instance.Initialize();
        Assert.Equal([1, 3, 5], new[] { 0.1f, 0.9f, 1 }.Select(Locator.Get<CharacterProgressionService>().HighscorePayoffTreatCount));
    }

    [Theory]
    [InlineData("slide bell swing", null)]
    [InlineData("bell slide swing", "bell should be rewarded after slide")]
    [InlineData("slide bell bell swing", "Found duplicate for bell at index 1 and 2")]
    [InlineData("slide bell", "swing is missing from the linear list")]
    [InlineData("slide bell swing boat", "Index 3 with name boat of m_LinearProgressionTelemetryNames doesn't exist in individual characters lists.")]
    public void Mistakes_in_the_lists_are_named(string order, string mistake)
    {
        Assert.Equal(mistake is null, Load(order).OnValidate());
        Assert.Equal(mistake is null ? 0 : 1, Complaints.Count);
        Assert.Contains(mistake ?? "", string.Join('\n', Complaints));
    }

    private static void Unlock(CharacterName pup, int count) => SaveManager.Instance.Save($"{pup}Unlocks", count, true);

    private CharacterItemProgression Load(string order)
    {
        Write("Toys.asset.json", $$"""
            {
              "type": "CharacterItemProgression",
              "m_LinearProgressionTelemetryNames": [{{string.Join(", ", order.Split(' ').Select(static name => $$"""{ "m_TelemetryName": "{{name}}" }"""))}}],
              "m_LockedItemsByCharacter": [
                { "CharacterName": "DORVO", "ItemProgression": [
                  { "TelemetryName": "slide", "Guid": "slide", "LoadingVisualKey": "slide in gift" },
                  { "TelemetryName": "bell", "Guid": "bell", "LoadingVisualKey": "bell in gift", "LockedByType": "BENCHES" }] },
                { "CharacterName": "TAMBLO", "ItemProgression": [{ "TelemetryName": "swing", "Guid": "swing", "LoadingVisualKey": "swing in gift" }] },
                { "CharacterName": "NIVKA", "ProgressionLocation": "TolbosMountain", "ItemProgression": [{ "TelemetryName": "sled", "Guid": "sled" }] }
              ]
            }
            """);
        return Resources.Load<CharacterItemProgression>("Toys");
    }
}
