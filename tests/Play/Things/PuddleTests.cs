namespace Play;

/// <summary>Puddles, and what they do to paws.</summary>
public class PuddleTests
{
    private const string Running = "DorvoOnFoot";

    [Fact]
    public void Who_runs_over_a_burst_apple_falls_head_over_heels_and_another_apple_comes_down()
    {
        using var game = Player.ComeTo("13,1");
        game.Tap("@18.6,3.4");
        game.WaitForField(Running, "Character.CurrentStateID", "MOVING", seconds: 5);
        // The pup sits there, and sees stars.
        game.WaitForField(Running + "/Visual/DizzyStars", "ParticleEmitter.IsEmitting", true, seconds: 4);
        game.WaitForState("AppleJuice", "IsGone", seconds: 5);
        game.WaitForState("AppleJuice", "Lies", seconds: 20);
        game.WaitToSee("AppleJuice/Puddle");
        game.Quit();
    }

    [Fact]
    public void Paws_splash_in_a_puddle_and_its_duck_surfs()
    {
        using var game = Player.ComeTo("61,51");
        game.Tap("@58.5,55");
        game.WaitForField(Running, "Character.CurrentStateID", "IDLE", seconds: 6);
        game.Run(1.5f);
        game.Tell("place", Running, "55.8,54.2");
        game.Run(1.5f);
        // Past the duck: a touch on that wouldn't send the pup anywhere.
        game.Tap("@58.4,59.4");
        game.WaitForState("HillPuddle", "Surfs", seconds: 3);
        game.WaitForField(Running + "/Visual/WaterLeaps", "ParticleEmitter.IsEmitting", true, seconds: 3);
        game.WaitForField(Running + "/Visual/WaterLeaps", "ParticleEmitter.IsEmitting", false, seconds: 5);
        game.Quit();
    }
}
