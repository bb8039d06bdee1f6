using System.IO;
using System.Linq;
using System.Text.Json.Nodes;

namespace Play;

/// <summary>What is played is told, to a file that stays on the machine.</summary>
public class TelemetryTests
{
    private const string Console = "TelemetryConsole.s_consoleContents";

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
        game.WaitForState("SquarePump", "Plays");

        // Developers see it at once.
        var last = game.Read<int>("TelemetryConsole", $"{Console}.Count");
        Assert.Contains("CloseSingleGoalActivity", Enumerable.Range(1, 20).Select(back => game.Read<string>("TelemetryConsole", $"{Console}[{last - back}].Line")));
        game.Quit();

        var told = File.ReadLines(Path.Combine(game.Saves, "Telemetry", "Events.jsonl")).Select(static line => JsonNode.Parse(line)!)
            .Single(static line => (string?)line["event_type"] == "CloseSingleGoalActivity")["event_properties"]!;
        Assert.Equal(("pump", "true", "3", "spirehold"), ((string?)told["single_goal_detail"], (string?)told["single_complete"], (string?)told["nb_total_won_treats"], (string?)told["location_single_goal"]));
        Assert.InRange(int.Parse((string)told["single_goal_duration"]!), 3, 12);
    }
}
