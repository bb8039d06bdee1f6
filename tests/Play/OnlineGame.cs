using System;
using System.IO;
using System.Text.Json.Nodes;

namespace Play;

/// <summary>A game that takes the network for there: on the clock of a test it would take it for gone.</summary>
internal static class OnlineGame
{
    /// <param name="change">Changes the saved values, by their keys.</param>
    public static Player Start(string content, Action<JsonNode>? change = null, params string[] options)
        => GoOnline(Player.StartAlone(["--content", content, .. options]), change);

    /// <summary>Begins a game anew that has just begun.</summary>
    public static Player GoOnline(Player game, Action<JsonNode>? change = null)
    {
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
