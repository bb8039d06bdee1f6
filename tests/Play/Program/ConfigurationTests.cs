using System.IO;

namespace Play;

/// <summary>The game follows what its configurations say.</summary>
public class ConfigurationTests
{
    [Fact]
    public void The_town_opens_when_every_configuration_is_cut_off()
    {
        var content = Directory.CreateTempSubdirectory("hound-squad-content-");
        try
        {
            ProjectContent.CopyTo(content.FullName);
            foreach (var file in Directory.GetFiles(Path.Combine(content.FullName, "Configs"), "*.json", SearchOption.AllDirectories))
            {
                var text = File.ReadAllText(file);
                File.WriteAllText(file, text[..(text.Length / 2)]);
            }
            using var game = Player.Start("--content", content.FullName);
            Towns.Enter(game);
            var place = game.PlaceOfPup();
            game.Tap("1100,160");
            game.Run(1.5f);
            Assert.NotEqual(place, game.PlaceOfPup());
            game.Quit(allowsErrors: true);
        }
        finally
        {
            content.Delete(recursive: true);
        }
    }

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
