using System;
using System.Linq;

namespace Play;

/// <summary>The finds of a child that has played for two hours already, and goes wherever it likes.</summary>
public class ThirdHourTests
{
    /// <summary>HOURS_MINUTES=180 begins with nothing known and plays for three hours, in six minutes; HOURS_SEED=2 plays otherwise, HOURS_PACE=10 on a slow machine.</summary>
    [Fact]
    public void A_child_that_only_taps_finds_something_new_every_ten_minutes_and_keeps_what_it_has_earned()
    {
        const int ThirdHour = 120;
        var minutes = WildPlayer.Setting("HOURS_MINUTES", 20);
        using var game = Player.Start("--day", "2026-05-03");
        Towns.Enter(game);
        game.Tell("pace", $"{WildPlayer.Setting("HOURS_PACE", 30)}");
        var child = new CuriousChild(game, WildPlayer.Setting("HOURS_SEED", 1));
        if (minutes < ThirdHour)
        {
            child.Remember(FirstHourTests.Known.Concat(SecondHourTests.Known));
        }
        child.Play(minutes);
        var (wait, until) = child.FindLongestWait(minutes < ThirdHour ? 0 : ThirdHour);
        Assert.True(wait < 10, $"{wait:0.0} minutes without anything new, until {until}. It found:\n{string.Join('\n', child.News.Select(static news => FormattableString.Invariant($"{news.At / 60:0.0} {news.What}")))}");
        Assert.NotEmpty(child.Gifts);
        var third = child.Memory.Count / 3;
        // It depends on the place where the child just is.
        Assert.True(third < 5 || child.Memory[^third..].Average() < child.Memory[third..^third].Average() * 1.25f, $"The memory grows: {string.Join(", ", child.Memory)}");
        game.ComeBack(child.Gifts);
        game.Quit();
    }
}
