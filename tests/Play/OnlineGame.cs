using System;
using System.Diagnostics;
using System.Text.Json.Nodes;
using System.Threading;

namespace Play;

/// <summary>A game that takes the network for there: on the clock of a test it would take it for gone.</summary>
internal static class OnlineGame
{
    // Where many tests share a slow machine, an answer that usually takes milliseconds takes seconds.
    private static readonly TimeSpan s_patience = TimeSpan.FromMinutes(4);

    /// <param name="change">Changes the saved values, by their keys.</param>
    public static Player Start(string content, Action<JsonNode>? change = null, params string[] options)
        => GoOnline(Player.StartAlone(["--content", content, .. options]), change);

    /// <summary>Begins a game anew that has just begun.</summary>
    public static Player GoOnline(Player game, Action<JsonNode>? change = null)
    {
        game.Run(1);
        game.Quit();
        game.ChangeSaved(numbers =>
        {
            numbers["RodedInternetReachability:NetworkStatus"] = 2;
            change?.Invoke(numbers);
        });
        game.Restart();
        return game;
    }

    /// <summary>
    /// Lets the game run until something has come from a server, and says whether it has. Servers need real seconds, in which a game that
    /// isn't seen plays for minutes.
    /// </summary>
    public static bool RunUntil(Player game, Func<bool> isSo)
    {
        for (var since = Stopwatch.StartNew(); since.Elapsed < s_patience && !isSo();)
        {
            game.Run(0.1f);
            Thread.Sleep(20);
        }
        return isSo();
    }

    /// <summary>The same, and fails with the game's complaints if nothing has come.</summary>
    public static void Until(Player game, Func<bool> isSo) => Assert.True(RunUntil(game, isSo), string.Join('\n', game.Tell("complaints")));
}
