/*
 * Runs a tug of war without any scene, in steps of a sixtieth of a second. One test follows the
 * rope to either end, the other counts how often the opponent pulls early and late.
 */
using System.Collections.Generic;
using System.Linq;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

public sealed class TugOfWarTests : GameTest
{
    [Fact]
    public void The_rope_rests_until_somebody_pulls_and_goes_to_whoever_does()
    {
        var match = new TugOfWarMatch();
        Assert.False(Pass(match, 10));
        for (var i = 0; i < 4; i++)
        {
            match.Tap();
        }
        // Tap only stores the pull; the rope moves in Update. The taps also start the match, as
        // Begin has not been called.
        Assert.Equal(0, match.CurrentRatio);
        Assert.True(Pass(match, 2));
        Assert.Equal((1, true), (match.CurrentRatio, match.IsDecided));

        match.Reset();
        match.Begin();
        Pass(match, 6);
        Assert.Equal((-1, true), (match.CurrentRatio, match.IsDecided));
    }

    [Fact]
    public void Who_pulls_against_a_child_gets_tired()
    {
        var (match, pulls, now) = (new TugOfWarMatch(), new List<float>(), 0f);
        match.OnPulled = () => pulls.Add(now);
        match.Begin();
        // The callback reads now while Update runs, so each pull is noted with the time of its
        // step.
        for (; now < 12; now += 1 / 60f)
        {
            match.Update(1 / 60f);
        }
        Assert.InRange(pulls.Count(static at => at < 3), 6, 13);
        Assert.InRange(pulls.Count(static at => at >= 9), 2, 4);
    }

    private static bool Pass(TugOfWarMatch match, float seconds)
    {
        var hasMoved = false;
        for (var i = 0; i < seconds * 60; i++)
        {
            // The |= runs Update in each step, also once movement has been seen; with || the match
            // would stand still from then on.
            hasMoved |= match.Update(1 / 60f);
        }
        return hasMoved;
    }
}
