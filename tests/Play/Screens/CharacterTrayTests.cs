namespace Play;

/// <summary>The button with the pups leads to all of them, and whoever is touched there comes and is played.</summary>
public class CharacterTrayTests
{
    private static string Pup(Player game) => game.Read<string>("Characters", "CharacterService.CurrentCharacter.CharacterName");

    private static void Open(Player game)
    {
        game.WaitToSee("Hud/Pups/Panel/Button");
        game.Run(1);
        game.Tap("Hud/Pups");
        game.WaitForScreen("CharacterTray");
        game.Run(1);
    }

    [Fact]
    public void A_finger_a_key_or_nobody_chooses_the_next_pup()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        Open(game);
        // The third card of seven.
        game.Tap("458,360");
        game.WaitWithout("CharacterTray");
        game.Run(3);
        Assert.Equal("LIRRA", Pup(game));

        Open(game);
        game.Press("Escape");
        game.WaitWithout("CharacterTray");
        Assert.Equal("LIRRA", Pup(game));

        Open(game);
        game.Press("Down");
        game.Press("Right");
        game.Press("Enter");
        game.WaitWithout("CharacterTray");
        game.Run(3);
        Assert.Equal("GRUMO", Pup(game));
        // The town goes on.
        game.WaitToSee("Hud/Pause/Panel/Button");
        game.Quit();
    }

    [Fact]
    public void On_a_narrow_screen_a_finger_pulls_the_others_in_without_choosing_one()
    {
        using var game = Player.Start("--scene", "Town", "--size", "1024x768");
        game.Run(4);
        Open(game);
        Assert.False(game.Sees("ItemContainer6/Card"));
        game.Drag("700,384", "200,384", 0.3f);
        game.Run(1);
        Assert.True(game.Sees("ItemContainer6/Card"));
        game.Tap("Screen/Close");
        game.WaitWithout("CharacterTray");
        Assert.Equal("DORVO", Pup(game));
        game.Quit();
    }
}
