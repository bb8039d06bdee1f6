using System.IO;
using System.Text.Json.Nodes;

namespace Play;

/// <summary>The developers' window over the running town.</summary>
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
        game.Tap("245,657");
        game.Run(0.2f);
        game.Tap("225,624");
        game.Run(0.3f);
        Assert.Equal("ZARQ", game.Read<string>("Dashboard", "Dashboard.ActiveTab"));
        // The next pup, and load it.
        game.Tap("691,554");
        game.Tap("691,512");
        game.WaitForField("Characters", "CharacterService.CurrentCharacter.CharacterName", "LIRRA", seconds: 6);

        // Locked, it is in nobody's way: the game's own button lies under it.
        game.Tap("155,657");
        game.Tap("1205,645");
        game.WaitForScreen("PauseMenu");
        game.Quit();
    }

    [Fact]
    public void Their_menu_over_the_town_changes_the_day_and_goes_to_a_minigame()
    {
        using var game = Player.Start("--development", "--scene", "Town");
        game.Run(4);
        game.Tap("50,395");
        game.WaitForScreen("DebugMenu");
        game.Run(0.5f);
        // Ten days on, one back.
        game.Tap("212,335");
        game.Tap("71,386");
        game.Tap("71,541");
        game.WaitForScreen("MissionBriefing");
        game.Quit();
        var saved = JsonNode.Parse(File.ReadAllText(Path.Combine(game.Saves, "preferences.json")))!["Numbers"]!;
        Assert.Equal(9, (int)saved["DEBUG_ADD_DAYS_TO_CURRENT_DAY"]!);
    }

    [Fact]
    public void Their_settings_are_those_of_the_grown_ups()
    {
        using var game = Player.Start("--development", "--scene", "Town");
        game.Run(2);
        game.Press("F1");
        game.Run(0.2f);
        game.Tell("set", "Dashboard", "Dashboard.ActiveTab", "Settings");
        game.WaitForObject("SettingsPage");
        game.Run(0.5f);
        // Music is the first switch, and how to play the first text.
        game.Tap("82,624");
        game.Tap("100,560");
        game.Run(0.5f);
        Assert.False(game.Read<bool>("Row00/Music/Switch", "Toggle.IsOn"));
        Assert.True(game.Exists("Row02/Folded/Lines/Text"));
        game.Tell("set", "Dashboard", "Dashboard.ActiveTab", "Home");
        game.WaitWithout("SettingsPage");
        game.Quit();
        Assert.Equal(0, (int)JsonNode.Parse(File.ReadAllText(Path.Combine(game.Saves, "preferences.json")))!["Numbers"]!["MusicEnabled"]!);
    }

    [Fact]
    public void Figures_stay_over_the_game_and_its_picture_can_be_kept()
    {
        using var game = Player.Start("--development", "--scene", "Town");
        game.Run(2);
        game.Press("F1");
        game.Run(0.2f);
        game.Tell("set", "Dashboard", "Dashboard.ActiveTab", "Statistics");
        game.Run(0.3f);
        // The usual three.
        game.Tap("1020,508");
        game.Run(0.5f);
        Assert.False(game.Read<bool>("Dashboard", "Dashboard.IsOpen"));
        Assert.Equal(3, game.Read<int>("StatisticsOverlay", "StatisticsOverlay._dataLabels.Count"));
        game.Quit();
    }
}
