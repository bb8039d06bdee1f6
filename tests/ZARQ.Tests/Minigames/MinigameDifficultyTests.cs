using Engine.Objects;
using Roded.Saving;
using ZARQ.Minigames;

namespace ZARQ.Tests.Minigames;

/// <summary>Who plays a minigame often finds more to do in it.</summary>
public sealed class MinigameDifficultyTests : GameTest
{
    public MinigameDifficultyTests() => SaveManager.PrewarmInstance();

    [Theory]
    [InlineData(0, "Easy")]
    [InlineData(1, "Medium")]
    [InlineData(3, "Medium")]
    [InlineData(4, "Hard")]
    [InlineData(9, "Hard")]
    public void It_grows_with_the_rounds_that_were_played(int rounds, string expected)
    {
        var data = DataAsset.Create<Levels>();
        for (var i = 0; i < rounds; i++)
        {
            data.SaveMinigameCompletion();
        }
        Assert.Equal(rounds, data.CompletedRuns);
        Assert.Equal(expected, data.GetCurrentDifficultyString());
    }

    [Fact]
    public void A_round_ends_as_it_began()
    {
        var data = DataAsset.Create<Levels>();
        data.PreloadDifficulty();
        data.SaveMinigameCompletion();
        Assert.Equal("Easy", data.GetDifficulty().m_DifficultyName);
        data.PreloadDifficulty();
        Assert.Equal("Medium", data.GetDifficulty().m_DifficultyName);
    }

    private sealed class Level : MinigameDifficultySetting;

    private sealed class Levels : MinigameDifficultyData<Level>
    {
        public Levels()
        {
            m_EasyDifficulty = new Level { m_DifficultyName = "Easy" };
            m_MediumDifficulty = new Level { m_DifficultyName = "Medium", m_CompletionToUnlockDifficulty = 1 };
            m_HardDifficulty = new Level { m_DifficultyName = "Hard", m_CompletionToUnlockDifficulty = 4 };
        }

        protected override string CountKey => "RoundsOfATest";
    }
}
