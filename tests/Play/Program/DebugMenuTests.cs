namespace Play;

/// <summary>What developers change while the town goes on.</summary>
public class DebugMenuTests
{
    [Fact]
    public void Its_buttons_load_another_pup_and_bring_the_next_gift()
    {
        using var game = Player.Start("--development", "--scene", "Town");
        game.Run(4);
        game.Tap("50,395");
        game.WaitForScreen("DebugMenu");
        game.Run(0.5f);
        // One of seven columns and fourteen rows each.
        game.Tap("1188,643");
        game.Tap("1188,591");
        game.WaitForField("Characters", "CharacterService.CurrentCharacter.CharacterName", "LIRRA", seconds: 6);
        game.Tap("91,25");
        game.WaitWithout("DebugMenu");
        game.Quit();
    }
}
