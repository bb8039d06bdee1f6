using System;
using System.IO;
using System.Text.Json.Nodes;

namespace Play;

/// <summary>A game that takes the network for there: on the clock of a test it would take it for gone.</summary>
internal static class OnlineGame
{
    /// <param name="change">What else was remembered by then, by its keys.</param>
    public static Player Start(string content, Action<JsonNode>? change = null, params string[] options)
    {
        var game = Player.StartAlone(["--content", content, .. options]);
        game.Run(1);
        game.Quit();
        foreach (var file in Directory.GetFiles(game.Saves, "preferences*.json"))
        {
            var preferences = JsonNode.Parse(File.ReadAllText(file))!;
            preferences["Numbers"]!["RodedInternetReachability:NetworkStatus"] = 2;
            change?.Invoke(preferences["Numbers"]!);
            File.WriteAllText(file, preferences.ToJsonString());
        }
        game.Restart();
        return game;
    }
}
