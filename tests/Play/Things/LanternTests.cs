namespace Play;

/// <summary>The magic lantern in the meadow of the main street.</summary>
public class LanternTests
{
    [Fact]
    public void An_elephant_of_light_does_what_the_pup_likes_and_a_mouse_ends_it()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        foreach (var (pup, trick) in new[] { ("DorvoInVehicle", "StandsOnTrunk"), ("LirraInVehicle", "Flies"), ("PelkoInVehicle", "Showers") })
        {
            game.BringPup("65.5,-21", pup);
            Assert.Equal("Rests", game.StateOf("MeadowLantern"));
            game.Tap("MeadowLantern/Lantern");
            game.WaitForState("MeadowLantern", trick);
            Assert.True(game.PlaceOf("ElephantFinery(Clone)").Y > 2, "its hat is on its head");
            // A pup that comes by now is glad about the lantern, and only now.
            Assert.Equal("PAYOFF", game.Read<string>(pup + "/States", "CharacterMovingState.m_NextState.StateId"));
            game.WaitForState("MeadowLantern", "Startles");
            Assert.Equal("IDLE", game.Read<string>(pup + "/States", "CharacterMovingState.m_NextState.StateId"));
            game.WaitForState("MeadowLantern", "Rests");
            Assert.False(game.IsActive("MeadowLantern/Moth"));
            // The pup is not to stand before the lantern when the next one comes.
            game.Tell("place", pup, "56,-6");
        }
        game.Restart();
        game.Run(2);
        game.Tell("place", "PelkoInVehicle", "65.5,-21");
        game.Run(4);
        Assert.True(game.IsActive("MeadowLantern/Moth"));
        game.Quit();
    }
}
