using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Roded.Tests.Networking;

namespace Play;

/// <summary>
/// A world in which this game has six sisters: documents that name them, a server with their pictures and films, and a browser that
/// writes down where it was led.
/// </summary>
internal sealed class SisterGames : IDisposable
{
    public SisterGames()
    {
        Server = new LocalServer(question => Media.Answer(question));
        foreach (var (name, file) in SisterMedia.Files)
        {
            Media.Files["/prod/" + name] = file;
        }
        ProjectContent.CopyTo(Content);
        foreach (var document in Directory.EnumerateFiles(Path.Combine(Folder, "Configs")))
        {
            File.Copy(document, Path.Combine(Content, "Configs", Path.GetFileName(document)), overwrite: true);
        }
        var catalogue = JsonNode.Parse(File.ReadAllText(Path.Combine(Content, "Configs", "RodedNetworkCreatives.json")))!;
        catalogue["Sums"] = new JsonObject(SisterMedia.Files.Select(static file => KeyValuePair.Create<string, JsonNode?>(file.Key, Convert.ToHexStringLower(SHA256.HashData(file.Value)))));
        Write("RodedNetworkCreatives", catalogue.ToJsonString());
        File.WriteAllText(Path.Combine(Content, "Initialization", "RodedNetworkSettings.asset.json"),
            $$"""{ "type": "RodedNetworkSettings", "_contentHost": "{{new Uri(Server.Address).Authority}}", "_pinnedApp": "CLF" }""");
    }

    /// <summary>Here, with the documents and drawings.</summary>
    public static string Folder { get; } = Path.Combine(Path.GetDirectoryName(ProjectContent.Folder)!, "tests", "Play", "Sisters");

    /// <summary>The game's own, with the documents of this folder. Tests can write others.</summary>
    public string Content { get; } = Directory.CreateTempSubdirectory("hound-squad-sisters-").FullName;

    public LocalServer Server { get; }

    /// <summary>The files on the server, which can be slow, empty or away.</summary>
    public ServedFiles Media { get; } = new();

    public Browser Browser { get; } = new();

    /// <summary>Every name that was asked for.</summary>
    public string[] Asked => [.. Server.Questions.Select(static question => question.Path)];

    public Player Start(params string[] options) => OnlineGame.GoOnline(Player.StartAmong(Browser.Folder, ["--content", Content, .. options]));

    /// <summary>For what shows when its picture or film has come.</summary>
    public static void WaitToSee(Player game, string name)
    {
        OnlineGame.RunUntil(game, () => game.Sees(name));
        game.WaitToSee(name);
    }

    /// <summary>The same for what shows with the first of several pictures: when this returns, the others are there as well.</summary>
    public static void WaitToSeeAll(Player game, string name)
    {
        WaitToSee(game, name);
        OnlineGame.Until(game, () => game.Read<int>("RodedNetworkHubButtonManager", "RodedNetworkHubButtonManager.Media._running.Count") == 0);
    }

    /// <summary>Another document under the same name.</summary>
    public void Write(string name, string document) => File.WriteAllText(Path.Combine(Content, "Configs", name + ".json"), document);

    public void Dispose()
    {
        Server.Dispose();
        Browser.Dispose();
        Directory.Delete(Content, recursive: true);
    }
}
