using System;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text.Json.Nodes;

namespace Play;

/// <summary>Events are shown to developers, and only sent if a server is set and a grown-up has agreed.</summary>
public class TelemetryTests
{
    // How the names begin under which telemetry remembers a player.
    private static readonly string[] s_kept = ["TOTAL_", "NB_", "DETAIL_", "LIST_", "PREVIOUS_", "Visited", "PlayTime", "Last", "GetReward", "TelemetryLocation", "TreatsEarned"];

    [Fact]
    public void The_pump_tells_of_its_treats_and_seconds()
    {
        using var game = Player.Start("--development");
        Towns.Enter(game);
        game.Tap("SquarePump");
        game.WaitForState("SquarePump", "Pumps");
        game.Run(1);
        for (var i = 0; i < 6; i++)
        {
            game.Tap("1130,130");
            game.Run(0.3f);
        }
        game.WaitForState("SquarePump", "Rests");

        // Developers see it at once.
        var told = game.LastEvent("CloseSingleGoalActivity");
        Assert.Equal(("pump", "true", "3", "spirehold"), (told("single_goal_detail"), told("single_complete"), told("nb_total_won_treats"), told("location_single_goal")));
        Assert.InRange(int.Parse(told("single_goal_duration"), CultureInfo.InvariantCulture), 3, 12);
        game.Run(20);
        game.Quit();

        // Without a server neither events nor measured times are kept.
        Assert.False(Directory.Exists(Path.Combine(game.Saves, "Telemetry")));
        var kept = JsonNode.Parse(File.ReadAllText(Path.Combine(game.Saves, "preferences.json")))!;
        Assert.DoesNotContain(kept["Numbers"]!.AsObject().Concat(kept["Texts"]!.AsObject()).Select(static entry => entry.Key),
            static key => s_kept.Any(start => key.StartsWith(start, StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("StreetSnowGlobe", "Snows SnowsMore BurstsOut", "CloseSingleGoalActivity", "single_goal_detail snow_globe nb_total_won_treats 3")]
    [InlineData("TowerSlide", "Slides", "CloseTrackPieceInteraction", "track_piece_detail tower_slide nb_treat_earned 0")]
    [InlineData("BookHome", "Leads", "WorldTransport", "transportation_entry_point gate_GrandholmCastle")]
    public void What_somebody_does_in_the_town_is_told_as_what_it_was(string thing, string states, string told, string facts)
    {
        using var game = Player.Start("--development", "--at", thing);
        game.Run(3);
        foreach (var state in states.Split(' '))
        {
            game.Tap(thing);
            game.WaitForState(thing, state, seconds: 20);
            game.Run(4);
        }
        game.Run(10);
        var close = game.LastEvent(told);
        foreach (var fact in facts.Split(' ').Chunk(2))
        {
            Assert.Equal(fact[1], close(fact[0]));
        }
        game.Quit();
    }
}
