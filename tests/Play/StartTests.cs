namespace Play;

/// <summary>What a child sees before there is anything to touch.</summary>
public class StartTests
{
    [Fact]
    public void The_games_sign_covers_the_start_and_goes()
    {
        using var game = Player.Start();
        game.WaitToSee("Sign", seconds: 1);
        game.WaitWithout("Sign");
        game.Quit();
    }
}
