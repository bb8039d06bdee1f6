using System.Linq;
using System.Text.RegularExpressions;

namespace Play;

/// <summary>By surfboard along a coast of its own, where somebody hides behind everything.</summary>
public partial class SurfSearchTests
{
    private const string Cancel = "Hud/Cancel/Panel/Button";

    [Fact]
    public void Who_finds_enough_of_them_has_no_room_left_on_the_board()
    {
        using var game = Player.StartAt("SurfSearch");
        FindEnough(game);
        game.WaitForState("SurfSearch", "Pays");
        Assert.True(game.Sees("SurfSearch/Stage/Crew"), "they all stand on it");
        game.Run(1);
        Assert.False(game.Sees(Cancel), "nobody is left out at sea");
        game.WaitForState("SurfSearch", "Waits");
        Assert.True(game.DrivesOn());

        game.Tap("SurfSearch");
        game.WaitForState("SurfSearch", "GameplayState", seconds: 15);
        game.Run(2);
        game.Tap(Cancel);
        game.WaitForState("SurfSearch", "Waits");
        Assert.True(game.DrivesOn());
        game.Quit();
    }

    private static void FindEnough(Player game)
    {
        game.Tap("SurfSearch");
        game.WaitForState("SurfSearch", "GameplayState", seconds: 15);
        game.Run(1);
        var touched = 0;
        for (var taps = 0; game.StateOf("SurfSearch") == "GameplayState"; taps++)
        {
            Assert.True(taps < 60, "eight are enough");
            // Finds an animal that can be seen and won't leave the picture at once.
            var friend = game.Tell("see").Select(static line => Friend().Match(line)).FirstOrDefault(static found => found.Success && int.Parse(found.Groups[1].Value) is > 250 and < 1000);
            if (friend is not null)
            {
                game.Tap($"{friend.Groups[1].Value},{friend.Groups[2].Value}");
                touched++;
            }
            Assert.InRange(game.Read<int>("Hud/ScoreBar", "MinigameUIHandler.Score"), 0, touched);
            game.Run(0.8f);
        }
    }

    [GeneratedRegex(@"SurfFriend\(Clone\) at (\d+),(\d+)")]
    private static partial Regex Friend();
}
