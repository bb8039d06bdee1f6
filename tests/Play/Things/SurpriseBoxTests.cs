namespace Play;

public class SurpriseBoxTests
{
    [Fact]
    public void Somebody_comes_out_of_the_box_shows_its_turn_and_is_shut_in_again()
    {
        using var game = Player.StartAt("SurpriseBox");
        for (var i = 0; i < 2; i++)
        {
            game.Tap("SurpriseBox");
            game.WaitForState("SurpriseBox", "Shows", seconds: 10);
            game.WaitToSee("SurpriseBox/Inside/Spring", seconds: 3);
            game.WaitForState("SurpriseBox", "IsShut", seconds: 12);
        }
        Assert.True(game.DrivesOn());
        game.Quit();
    }
}
