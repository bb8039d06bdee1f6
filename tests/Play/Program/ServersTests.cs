using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Roded.Tests.Networking;

namespace Play;

/// <summary>The game and servers of its own: for configurations, saved progress and telemetry.</summary>
public sealed class ServersTests : IDisposable
{
    private const string Progression = "CharacterProgressionService.";

    /// <summary>What events and the question for settings say of the player, and where the page on privacy tells of it.</summary>
    private static readonly (string Facts, string Words)[] s_told =
    [
        ("INSTALL_DATE|NB_DAYS_SINCE_(INITIAL_INSTALL|REINSTALL)", "the day on which the game was installed"),
        ("ABTEST_IS_USER_(NEW|REINSTALL)|IsUser(New|Reinstall)", "whether the player is new or has had the game before"),
        ("(ABTEST_)?LANGUAGE|Language", "the language"),
        ("(ABTEST_STORE_|DEVICE_)?LOCATION|DATA_SERVER_(COUNTRY|REGION)|StoreLocation", "country and region"),
        ("DEVICE_TIMEZONE", "the time zone"),
        ("APP_ORIENTATION|PLATFORM|IS_LOW_END|DEVICE_(ARCHITECTURE|ASPECTRATIO|BATTERY_LEVEL|BATTERY_STATE|DISPLAY_.*|RAM|VOLUME_.*)", "what kind of device it is"),
        ("IS_(MUSIC|VOICEOVER)_ENABLED|ICLOUD_ENABLED", "the settings"),
        ("DAILY_PLAYTIME|TOTAL_(PLAYTIME|NB_SESSIONS|NB_ACTIVE).*|NB_DAYS_SINCE_LAST_LOGIN", "how many days and minutes the game was played"),
        ("DETAIL_.*|LIST_REWARDS_UNLOCKED|NB_(CHARACTERS|DAYS|TOTAL)_.*|PERCENT_.*|PREVIOUS_REWARD_.*|TOTAL_.*", "which presents and treats there are"),
        ("ABTEST_IS_(INTERNAL|USER_ELIGIBLE)|Is(Internal|UserEligible)|UserGroups|APP_VERSION|BUILD_NUMBER|CONFIG_.*|DATA_SERVER_RSA.*|EULA_NOTICE_DATE|INTERNAL_DEVICE|IS_USING_VALIDATED_TIME|PACKAGE_.*|PROJECT_NAME", "which version of the game it is"),
    ];

    private readonly RSA _key = RSA.Create(2048);
    private readonly string _content = Directory.CreateTempSubdirectory("hound-squad-content-").FullName;
    private readonly LocalServer _server;

    // The documents and values on the servers.
    private readonly Dictionary<string, string> _documents;
    private readonly ConcurrentDictionary<string, JsonNode> _progress = [];
    private readonly List<string> _events = [];
    private readonly HashSet<string> _facts = [];

    public ServersTests()
    {
        _server = new LocalServer(Answer);
        _documents = new Dictionary<string, string>
        {
            ["CharacterProgression"] = """{ "m_FirstPrizeTreatCount": 9 }""",
            ["CloudSaving"] = $$"""{ "Enabled": true, "DistributeNewIDs": true, "Url": "{{_server.Address}}account", "BatchTime": 2 }""",
            ["Amplitude"] = $$"""{ "Enabled": true, "TelemetryEnabled": true, "UseID": false, "TelemetryWhitelist": ["CloseSingleGoalActivity"], "ServerUrlOverride": "{{_server.Address}}events" }""",
        };
        ProjectContent.CopyTo(_content);
        File.WriteAllText(Path.Combine(_content, "Initialization", "ConfigurationsSettings.asset.json"), $$"""
            { "type": "ConfigurationsSettings", "_brandName": "HoundSquad", "_appName": "HoundSquad", "_productionUrl": "{{_server.Address}}", "_publicKey": "{{_key.ToXmlString(false)}}" }
            """);
    }

    public void Dispose()
    {
        _server.Dispose();
        _key.Dispose();
        Directory.Delete(_content, recursive: true);
    }

    [Fact]
    public void Nothing_leaves_before_a_grown_up_has_agreed_then_treats_wait_on_the_next_machine_until_it_is_taken_back()
    {
        int treats;
        using (var first = StartOnline())
        {
            // A child plays past the notice.
            Towns.Enter(first);
            Until(first, () => first.Read<int>("Town/Rewards", Progression + "m_Config.FirstPrizeTreatCount") == 9);
            Pump(first);
            first.Run(40);
            Assert.Empty(_events);
            Assert.Empty(_progress);
            Assert.All(_server.Questions, static question => Assert.Equal(("/query", false), (question.Path, question.Query.ContainsKey("ab"))));
            first.Restart();
            Assert.False(File.Exists(Path.Combine(first.Saves, "Telemetry", "Events.jsonl")));

            AgreeToNotice(first);
            Towns.EnterFromTitle(first);
            Pump(first);
            Until(first, () => _events.Count > 0);
            first.Run(35);
            // Some treats lie about on the square.
            treats = first.Treats();
            Assert.InRange(treats, 6, 8);
            Until(first, () => (string?)_progress.GetValueOrDefault("HarborValeTreatsNum_Treats") == $"{treats}");
            first.Quit();
        }
        Assert.Single(_events, static heard => heard == "CloseSingleGoalActivity");
        foreach (var question in _server.Questions.Where(static question => question.Query.ContainsKey("ab")))
        {
            _facts.UnionWith(JsonNode.Parse(question.Query["ab"].ToString())!.AsObject().Select(static fact => fact.Key));
        }
        Assert.Contains("IsUserReinstall", _facts);
        var page = File.ReadAllText(Path.Combine(_content, "Configs", "PrivacyPolicy.json"));
        Assert.All(_facts, fact => Assert.Contains(s_told.First(told => Regex.IsMatch(fact, $"^({told.Facts})$")).Words, page, StringComparison.Ordinal));
        // Only the server with the child's progress may know the id that opens it.
        var privateId = _server.Questions.First(static question => question.Path == "/account").Query["privateId"].ToString();
        Assert.Equal(36, privateId.Length);
        Assert.Contains(_server.Questions, static question => question.Query.ContainsKey("uuid"));
        Assert.DoesNotContain(_server.Questions, question => question.Path is "/events" or "/query" && $"{question.Body}{string.Join(' ', question.Query)}".Contains(privateId, StringComparison.Ordinal));

        using var second = StartOnline();
        AgreeToNotice(second);
        Towns.EnterFromTitle(second);
        Until(second, () => second.Treats() == treats);
        // The agreement can be taken back while the configuration server is away; the data on the other server are deleted when it is back.
        _server.Answering = question => question.Path == "/query" ? new("Come back later", 503) : Answer(question);
        second.Restart();
        Towns.Enter(second);
        TakeBack(second, "Progress");
        second.Run(3);
        Assert.NotEmpty(_progress);
        _server.Answering = Answer;
        second.Restart();
        // A game that ends before it hears that the data are gone asks once more.
        Until(second, () => _progress.Count == 0 && !File.ReadAllText(Path.Combine(second.Saves, "preferences.json")).Contains("SharingToBeDeleted", StringComparison.Ordinal));
        var told = _server.Questions.Count(static question => question.Path == "/account");
        second.Run(10);
        // The notice doesn't ask again.
        second.Restart();
        second.Run(10);
        Assert.False(second.Reads("may our server keep"));
        Assert.Equal(told, _server.Questions.Count(static question => question.Path == "/account"));
        second.Quit();

        static void Pump(Player game)
        {
            game.Tap("SquarePump");
            game.WaitForState("SquarePump", "Pumps");
            game.Run(1);
            for (var i = 0; i < 6; i++)
            {
                game.Tap("1130,130");
                game.Run(0.3f);
            }
        }

        static void TakeBack(Player game, string what)
        {
            game.Tap("Hud/Pause");
            game.WaitForScreen("PauseMenu");
            game.Run(0.5f);
            game.Tap("Panel/Settings");
            Towns.AnswerGate(game);
            game.WaitForScreen("SettingsPage");
            game.Tap($"Sharing/{what}/Switch");
        }

        void AgreeToNotice(Player game)
        {
            game.WaitForObject("Splash");
            game.Tap("Splash");
            Until(game, () => game.Reads("may our server keep"));
            Towns.ConfirmNotice(game);
        }
    }

    /// <summary>All configurations at once say something else than they mean, well written and signed.</summary>
    [Theory]
    [InlineData("other kinds")]
    [InlineData("nothing")]
    [InlineData("far too much")]
    public void No_signed_nonsense_locks_a_player_out_or_changes_what_was_earned(string nonsense)
    {
        foreach (var file in Directory.GetFiles(Path.Combine(_content, "Configs"), "*.json"))
        {
            _documents[Path.GetFileNameWithoutExtension(file)] = Twist(JsonNode.Parse(File.ReadAllText(file), documentOptions: new() { CommentHandling = JsonCommentHandling.Skip }), nonsense)!.ToJsonString();
        }
        _documents["SaveManager"] = """{ "SaveManagerOverrides": { "HarborValeTreatsNum_Treats": 0, "DORVOUnlocks": 9, "FirstLaunch": "never" } }""";
        var treats = 3;
        using var game = StartOnline(static saved => (saved["HarborValeTreatsNum_Treats"], saved["DORVOUnlocks"]) = (3, 1));
        Until(game, () => _server.Questions.SelectMany(static question => JsonSerializer.Deserialize<string[]>(question.Query["s"].ToString())!).Any(static key => key.StartsWith("Settings", StringComparison.Ordinal)));
        game.Run(2);
        AssertPlays();

        // Without the server, only what is kept of it speaks.
        _server.Answering = static _ => new("Come back later", 503);
        game.Restart();
        AssertPlays();
        game.Quit();
        var kept = JsonNode.Parse(File.ReadAllText(Path.Combine(game.Saves, "preferences.json")))!["Numbers"]!;
        Assert.Equal((treats, 1), ((int)kept["HarborValeTreatsNum_Treats"]!, (int)kept["DORVOUnlocks"]!));

        void AssertPlays()
        {
            Towns.Enter(game);
            Assert.Equal(treats, game.Treats());
            var place = game.PlaceOfPup();
            game.Tap("1100,160");
            game.Run(1.5f);
            Assert.NotEqual(place, game.PlaceOfPup());
            // Some treats may lie on the pup's way.
            game.Run(4);
            treats = game.Treats();
        }
    }

    private static JsonNode? Twist(JsonNode? value, string nonsense) => (value, nonsense) switch
    {
        (JsonObject table, _) when table.Parent is null => new JsonObject(table.Select(entry => KeyValuePair.Create(entry.Key, Twist(entry.Value, nonsense)))),
        (JsonObject, "other kinds") => new JsonArray(),
        (JsonArray, "other kinds") => "none",
        (JsonObject or JsonArray, "nothing") => null,
        (JsonObject, _) => new JsonObject { ["x"] = null, [""] = new JsonArray(1, "x", null) },
        (JsonArray, _) => new JsonArray(null, -1, "x", new JsonObject(), new JsonArray()),
        _ => (value?.GetValueKind(), nonsense) switch
        {
            (JsonValueKind.Number, "other kinds") => "many",
            (JsonValueKind.Number, "nothing") => 0,
            (JsonValueKind.Number, _) => -2000000000,
            (JsonValueKind.String, "other kinds") => 7,
            (JsonValueKind.String, "nothing") => "",
            (JsonValueKind.String, _) => new string('x', 100000),
            (_, "other kinds") => "true",
            (_, "nothing") => null,
            _ => value?.DeepClone(),
        },
    };

    private Player StartOnline(Action<JsonNode>? change = null) => OnlineGame.Start(_content, change);

    private void Until(Player game, Func<bool> isSo)
        => Assert.True(OnlineGame.RunUntil(game, isSo), string.Join('\n', _server.Questions.TakeLast(8).Select(static question => $"{question.Method} {question.Path} {question.Body}").Concat(game.Tell("complaints"))));

    private LocalServer.Answer Answer(LocalServer.Question question) => question switch
    {
        { Path: "/query" } => new(Configure(JsonSerializer.Deserialize<string[]>(question.Query["s"].ToString())!)),
        { Path: "/events" } => new(Hear(JsonNode.Parse(question.Body)!)),
        { Method: "GET" } when question.Query.TryGetValue("operation", out var operation) && operation == "delete" => new(Forget()),
        { Method: "GET" } => new("player-1"),
        _ => new(Keep(JsonNode.Parse(question.Body)!)),
    };

    private string Configure(string[] asked)
    {
        var answer = new JsonObject { ["query"] = new JsonObject { ["s"] = new JsonArray([.. asked.Select(static key => JsonValue.Create(key.Split(':')[0]))]) } };
        foreach (var (key, document) in _documents.Where(entry => asked.Any(key => key.Split(':')[0] == entry.Key)))
        {
            answer[key] = $"{document}\0{Convert.ToBase64String(_key.SignData(Encoding.ASCII.GetBytes(document), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1))}";
        }
        return answer.ToJsonString();
    }

    private string Hear(JsonNode told)
    {
        lock (_events)
        {
            _facts.UnionWith(told["user_properties"]!.AsObject().Select(static fact => fact.Key));
            _events.AddRange(told["events"]!.AsArray().Select(static heard => (string)heard!["event_type"]!));
        }
        return "{}";
    }

    private string Forget()
    {
        lock (_progress)
        {
            _progress.Clear();
        }
        return "";
    }

    private string Keep(JsonNode asked)
    {
        var table = JsonNode.Parse((string)asked["content"]!)!;
        lock (_progress)
        {
            foreach (var key in table["SaveKeys"]!.AsArray())
            {
                _progress[(string)key!["KeyName"]!] = key["Value"]!.DeepClone();
            }
            table["SaveKeys"] = new JsonArray([.. _progress.Select(static entry => new JsonObject { ["KeyName"] = entry.Key, ["Type"] = "INT", ["Value"] = entry.Value.DeepClone() })]);
        }
        return table.ToJsonString();
    }
}
