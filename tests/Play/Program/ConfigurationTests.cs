using System.IO;

namespace Play;

/// <summary>The game follows what its configurations say.</summary>
public class ConfigurationTests
{
    [Fact]
    public void A_changed_configuration_changes_what_the_game_says()
    {
        var content = Directory.CreateTempSubdirectory("hound-squad-content-");
        try
        {
            ProjectContent.CopyTo(content.FullName);
            File.WriteAllText(Path.Combine(content.FullName, "Configs", "LocalizationOverrides.json"), """
                { "en": { "QUIT_CONFIRMATION_MESSAGE": "Over?" }, "Filters": { "RegionFilter": { "Content": [{ "Countries": ["*"], "Overrides": { "en": { "QUIT_CONFIRMATION_MESSAGE": "Bedtime already?" } } }] } } }
                """);
            using var game = Player.Start("--content", content.FullName);
            game.WaitForScreen("LandingPage");
            game.Press("Escape");
            game.WaitForText("Bedtime already?");
            game.Quit();
        }
        finally
        {
            content.Delete(recursive: true);
        }
    }
}
