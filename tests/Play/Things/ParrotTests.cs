namespace Play;

public class ParrotTests
{
    [Fact]
    public void A_parrot_is_somebody_else_until_somebody_under_its_hat_knows_better()
    {
        using var game = Player.Start("--at", "SquareParrot");
        game.WaitForObject("SquareParrot", seconds: 20);
        game.Run(2);
        for (var i = 0; i < 3; i++)
        {
            game.WaitForState("SquareParrot", "Sits");
            game.Tap("SquareParrot");
            game.WaitForState("SquareParrot", "Squawks", seconds: 1);
        }
        game.WaitForState("SquareParrot", "Argues");
        game.WaitToSee("SquareParrot/Small");
        game.WaitForState("SquareParrot", "Sits");
        Assert.False(game.Sees("SquareParrot/Small"));
        game.Quit();
    }
}
