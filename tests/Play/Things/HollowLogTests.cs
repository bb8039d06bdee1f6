namespace Play;

public class HollowLogTests
{
    [Fact]
    public void Pups_push_it_about_until_the_badger_who_lives_there_rolls_it_home()
    {
        using var game = Player.ComeTo("-20,-29");
        var home = game.PlaceOf("HollowLog/Log");
        foreach (var (rolls, lies) in new[] { ("Rolls", "LiesStill"), ("RollsOn", "LiesThere"), ("RollsFar", "Rumbles") })
        {
            // A log that has just been pushed may lie behind the pup.
            game.Tap("HollowLog/Log");
            game.WaitForState("HollowLog/Log", rolls);
            game.WaitForState("HollowLog/Log", lies);
        }
        Assert.True((game.PlaceOf("HollowLog/Log") - home).Length() > 0.5f, "it has been pushed away");
        game.WaitForState("HollowLog/Log", "GoesHome");
        game.Run(1);
        Assert.True(game.Sees("HollowLog/Badger/Looks"), "somebody runs on top of it");
        game.WaitForState("HollowLog/Log", "Lies");
        Assert.True((game.PlaceOf("HollowLog/Log") - home).Length() < 0.3f, "back where it was");
        game.Quit();
    }

    [Fact]
    public void Who_comes_there_for_the_first_time_is_told_what_to_do_and_never_again()
    {
        using var game = Player.ComeTo("-20,-38");
        Assert.True(IsTold());
        game.Restart();
        game.Run(2);
        Assert.False(IsTold());
        game.Quit();

        bool IsTold()
        {
            game.Tell("place", "DorvoInVehicle", "-20,-38");
            game.Run(6);
            game.Tell("place", "DorvoInVehicle", "-20,-29");
            game.Run(0.5f);
            return game.Read<bool>("VoiceoverManager", "VoiceoverManager.IsPlaying")
                && game.Read<string>("VoiceoverManager", "VoiceoverManager._activeVoiceovers[0].AudioSource.Clip.Name") == "ZONE_SPIREHOLD_HOLLOW_LOG_INTRO";
        }
    }
}
