using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.RegularExpressions;

namespace Play;

/// <summary>The things that are still new for a child that comes back day after day.</summary>
public class TenthDayTests
{
    [Fact]
    public void A_child_that_touches_ten_things_a_day_meets_somebody_new_beside_the_square_on_the_tenth()
    {
        using var game = Player.Start("--scene", "Town", "--day", "2026-05-03");
        HashSet<string> seen = [];
        for (var day = 3; day < 12; day++)
        {
            var things = Look(game);
            // Each morning there are new treats on the pup's way. With a full dish a gift would come first.
            game.SetTreats(0);
            seen.UnionWith(things.Select(static thing => thing.Name));
            foreach (var (_, place) in things.Take(10))
            {
                game.Tap(place);
                game.Run(0.2f);
            }
            game.Tell("start", "--scene", "Town", "--day", FormattableString.Invariant($"2026-05-{day + 1:00}"));
        }
        var news = Look(game).Where(thing => !seen.Contains(thing.Name)).ToArray();
        Assert.NotEmpty(news);
        game.Tap(news[0].Place);
        game.WaitForState(news[0].Name, "First");
        game.Quit();
    }

    [Fact]
    public void Whoever_stays_beside_a_visitor_overnight_can_touch_each_of_the_next_ones_in_the_morning()
    {
        using var game = Player.Start("--scene", "Town", "--day", "2026-05-03");
        game.BringPup("-2,-3");
        HashSet<string> visitors = [];
        for (var day = 4; day < 18; day++)
        {
            game.Run(2);
            var visitor = game.See(60).Select(static row => Regex.Match(row, @"^DayVisitor/\S+")).First(static row => row.Success).Value;
            Assert.True(visitors.Add(visitor), $"{visitor} was here before");
            game.SetTreats(0);
            game.Tap(visitor);
            game.WaitForState(visitor, "First");
            game.WaitForState(visitor, "Once");
            game.Tell("start", "--scene", "Town", "--day", FormattableString.Invariant($"2026-05-{day:00}"));
        }
        game.Quit();
    }

    // The nearest that can be touched, without the buttons above and the game's own things.
    private static (string Name, string Place)[] Look(Player game)
    {
        game.BringPup("-3,-2");
        game.Run(1);
        return [.. game.See(40).Select(static row => Regex.Match(row, @"^((?!Town/)\S+) at (\d+,[1-5]?\d?\d)$")).Where(static row => row.Success).Select(static row => (row.Groups[1].Value, row.Groups[2].Value)).Take(15)];
    }
}
