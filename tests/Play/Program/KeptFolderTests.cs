using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Roded.Tests.Networking;

namespace Play;

/// <summary>Developers keep a copy of a server's folder, by a tab of their window.</summary>
public sealed class KeptFolderTests : IDisposable
{
    private const string Refresh = "407,592";
    private const string RefreshBelowBars = "407,539";
    private const string Update = "427,624";
    private const string DownloadAll = "518,624";

    private readonly string _content = Directory.CreateTempSubdirectory("hound-squad-content-").FullName;
    private readonly ServedFiles _served = new();
    private readonly LocalServer _server;

    public KeptFolderTests()
    {
        // The version of the game is a part of the address.
        _server = new LocalServer(question => _served.Answer(question with { Path = question.Path[question.Path.IndexOf("/dev/", StringComparison.Ordinal)..] }) with { AfterSeconds = 0.02f });
        ProjectContent.CopyTo(_content);
        File.WriteAllText(Path.Combine(_content, "AssetDownloader", "AssetDownloaderConfiguration.asset.json"), $$"""{ "type": "AssetDownloaderConfiguration", "_remoteHost": "{{new Uri(_server.Address).Authority}}" }""");
    }

    public void Dispose()
    {
        _server.Dispose();
        Directory.Delete(_content, recursive: true);
    }

    [Fact]
    public void Their_copy_becomes_like_the_servers_though_the_game_is_killed_meanwhile()
    {
        var files = Enumerable.Range(0, 80).ToDictionary(static i => $"Maps/Map{i}.txt", static i => $"{i} " + new string('m', 3000 * (i % 9)));
        Serve(files);
        using var game = OnlineGame.Start(_content, null, "--development");
        OpenTab(game);
        TapUntil(game, DownloadAll, () => Have(game) >= 20);
        game.Kill();
        game.Restart();

        // The files that had arrived stay, and the download goes on. Then every file changes.
        OpenTab(game);
        TapUntil(game, Update, () => Have(game) == files.Count);
        foreach (var path in files.Keys)
        {
            files[path] = "new " + files[path];
        }
        Serve(files);
        game.Tap(RefreshBelowBars);
        WaitForList(game);
        TapUntil(game, Update, () => HaveNew(game) > 20);
        game.Kill();
        Assert.All(files, file => Assert.Contains(File.ReadAllText(PathOf(game, file.Key)), (string[])[file.Value, file.Value[4..]]));
        game.Restart();
        OpenTab(game);
        TapUntil(game, Update, () => HaveNew(game) == files.Count);
        game.Quit();

        int HaveNew(Player player) => files.Count(file => File.ReadAllText(PathOf(player, file.Key)) == file.Value);
    }

    private static string PathOf(Player game, string path) => Path.Combine(game.Saves, "Content", path);

    private static int Have(Player game) => Directory.Exists(PathOf(game, "Maps")) ? Directory.GetFiles(PathOf(game, "Maps"), "*.txt").Length : 0;

    private void OpenTab(Player game)
    {
        game.Run(3);
        game.Press("F1");
        game.Run(0.3f);
        game.Tell("set", "Dashboard", "Dashboard.ActiveTab", "Downloads");
        game.Run(0.2f);
        game.Tap(Refresh);
        WaitForList(game);
    }

    private void WaitForList(Player game)
    {
        var list = PathOf(game, "Manifest.json");
        OnlineGame.Until(game, () => File.Exists(list) && File.ReadAllBytes(list).AsSpan().SequenceEqual(_served.Files["/dev/Manifest.json"]));
        game.Run(0.5f);
    }

    // The buttons do nothing before both lists are there, and nothing tells when they are.
    private static void TapUntil(Player game, string button, Func<bool> isSo) => OnlineGame.Until(game, () =>
    {
        if (!game.Read<bool>("AssetDownloader", "AssetDownloader.IsDownloading"))
        {
            game.Tap(button);
        }
        return isSo();
    });

    private void Serve(Dictionary<string, string> files)
    {
        foreach (var (path, text) in files)
        {
            _served.Files["/dev/" + path] = Encoding.UTF8.GetBytes(text);
        }
        var list = files.Select(static file => $$"""  "{{file.Key}}": { "hash": "{{Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(file.Value)))}}", "date": "today" }""");
        _served.Files["/dev/Manifest.json"] = Encoding.UTF8.GetBytes($"{{\n{string.Join(",\n", list)}\n}}");
    }
}
