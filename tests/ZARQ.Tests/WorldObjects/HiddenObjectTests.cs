using Engine.Assets;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

public sealed class HiddenObjectTests : WorldObjectTest
{
    [Fact]
    public void Whoever_has_won_more_often_searches_for_more()
    {
        Write("Levels.asset.json", """
            {
              "type": "HiddenObjectDifficultyData",
              "DifficultySettings": [
                { "CompletionToUnlockDifficulty": 0, "MaxCollectibles": 6 }, { "CompletionToUnlockDifficulty": 2, "MaxCollectibles": 8 }, { "CompletionToUnlockDifficulty": 6, "MaxCollectibles": 12 }
              ]
            }
            """);
        var levels = Resources.Load<HiddenObjectDifficultyData>("Levels");
        // Halfway between two it is the later one; and during a game it stays the same.
        foreach (var expected in (int[])[6, 8, 8, 8, 12, 12, 12, 12])
        {
            Assert.Equal(expected, levels.GetDifficulty().MaxCollectibles);
            levels.SaveCompletionCount();
            Assert.Equal(expected, levels.GetDifficulty().MaxCollectibles);
            levels.ClearLoadedDifficulty();
        }
    }
}
