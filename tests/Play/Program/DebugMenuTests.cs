namespace Play;

/// <summary>What developers see and change while the town goes on.</summary>
public class DebugMenuTests
{
    [Fact]
    public void Their_window_loads_another_pup_and_shines_through_while_one_plays_on()
    {
        using var game = Player.Start("--development", "--scene", "Town");
        game.Run(4);
        game.Press("F1");
        game.Run(0.3f);
        // The list of all tabs, and the game's own.
        game.Tap("60,657");
        game.Run(0.2f);
        game.Tap("76,624");
        game.Run(0.3f);
        // The next pup, and load it.
        game.Tap("691,554");
        game.Tap("691,512");
        game.WaitForField("Characters", "CharacterService.CurrentCharacter.CharacterName", "LIRRA", seconds: 6);

        // Locked, it is in nobody's way: the game's own button lies under it.
        game.Tap("1120,657");
        game.Tap("1205,645");
        game.WaitForScreen("PauseMenu");
        game.Quit();
    }
}
