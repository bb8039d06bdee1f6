/*
 * Builds win records in memory and asks them who is to be raced next and whether the trophy is
 * won. Against turns pairs of opponent and wins into one record for the same player.
 */
using System.Linq;
using ZARQ.Characters;
using ZARQ.Progression;

namespace ZARQ.Tests.Progression;

/// <summary>Who comes next in the stadium, and when the trophy is won.</summary>
public class TrophyProgressionTests : GameTest
{
    private static TrophyProgressionService.TrophyWinData Against(params (CharacterName Opponent, int Wins)[] results) => new()
    {
        m_PlayerCharacterName = CharacterName.MOTO_DORVO,
        m_AgainstWinData = results.Select(static result => new TrophyProgressionService.WinData { m_OpponentName = result.Opponent, m_HasWon = result.Wins > 0, m_NoOfWins = result.Wins }).ToList(),
    };

    [Fact]
    public void The_first_who_was_never_beaten_comes_next()
    {
        var data = Against((CharacterName.MOTO_TAMBLO, 1), (CharacterName.MOTO_LIRRA, 0), (CharacterName.MOTO_GRUMO, 3));
        var next = data.GetNextOpponentWinData();
        Assert.Equal(CharacterName.MOTO_LIRRA, next.m_OpponentName);
        // One win against TAMBLO and three against GRUMO make a total of 2, as opponents beaten
        // are counted and not the 4 races.
        Assert.Equal((2, false, false, true), (data.GetTotalWins(), data.TrophyWon, data.HasWonMultiple(CharacterName.MOTO_TAMBLO), data.HasWonMultiple(CharacterName.MOTO_GRUMO)));
        // It is the very record that is saved.
        next.m_HasWon = true;
        Assert.True(data.TrophyWon);
    }

    [Fact]
    public void Whoever_cannot_race_now_is_left_out_even_when_nobody_else_is_unbeaten()
    {
        var data = Against((CharacterName.MOTO_TAMBLO, 1), (CharacterName.MOTO_PELKO, 0), (CharacterName.MOTO_LIRRA, 2));
        // PELKO alone has no wins, yet must not be offered; twenty asks also catch a choice that
        // differs from call to call.
        for (var i = 0; i < 20; i++)
        {
            Assert.NotEqual(CharacterName.MOTO_PELKO, data.GetNextOpponentWinData().m_OpponentName);
        }
        Assert.Null(Against((CharacterName.MOTO_PELKO, 0)).GetNextOpponentWinData());
    }
}
