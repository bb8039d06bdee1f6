/*
 * Runs the configuration client against a local server and checks what a configuration holds after
 * good, bad, stale and missing answers. The constructor starts the server and writes settings with
 * its address and the public half of s_key. StartClient then brings up the client, Load makes an
 * asset that asks, and Until runs frames till the outcome is there. Answer builds replies from
 * _documents and signs them through Sign. Tests steer the server by changing _documents or its
 * Answering, and App.End followed by App.Start plays a restart that keeps the files.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Engine.Device;
using Engine.Objects;
using Roded.ABTesting;
using Roded.Analytics;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Configurations.Initialization;
using Roded.Extensions;
using Roded.Hardware;
using Roded.Initialization;
using Roded.Json;
using Roded.Networking;
using Roded.Services;
using Roded.Tests.Networking;
using Roded.UserData;

namespace Roded.Tests.Configurations;

/// <summary>The real client asks a real server.</summary>
public sealed class ConfigurationServerTests : RodedTest
{
    /// <summary>
    /// One key pair serves the whole class. Its private half signs, and only the public half goes
    /// into the settings, through ToXmlString(false).
    /// </summary>
    private static readonly RSA s_key = RSA.Create(2048);

    /// <summary>
    /// What the server holds, by key. A key missing here is still listed in the reply's query but
    /// gets no member of its own.
    /// </summary>
    private readonly Dictionary<string, string> _documents = [];
    private readonly LocalServer _server;

    public ConfigurationServerTests()
    {
        // The server comes before the settings, which carry its address.
        _server = new LocalServer(Answer);
        Write("Configs/ABTest.json", "{}");
        Write("Configs/Treats.json", """{ "Count": 3, ":hash": "built-in" }""");
        Write("Initialization/ConfigurationsSettings.asset.json", $$"""
            { "type": "ConfigurationsSettings", "_brandName": "Maker", "_appName": "Game & Co", "_productionUrl": "{{_server.Address}}", "_publicKey": "{{s_key.ToXmlString(false)}}" }
            """);
        WriteFrameworkSettings("Initialization/ConfigurationsSettings");
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_changed_value_arrives_a_second_after_it_was_asked_for_and_stays()
    {
        _documents["Treats"] = """{ "Count": 7, ":hash": "new" }""";
        StartClient();
        var treats = Load();
        Assert.Equal(3, treats.Count);
        // Still within the second in which questions are gathered, so nothing has been sent and
        // the built-in 3 stands.
        Frames(50);
        Assert.Empty(_server.Questions);
        Until(() => treats.Count == 7);
        // The ampersand in the app's name proves the escaping: left bare, it would end the value
        // and begin another parameter.
        var query = Assert.Single(_server.Questions).Query;
        Assert.Equal((App.Options.Version, "Maker", "Game & Co", "GooglePlay"), ((string)query["v"], (string)query["b"], (string)query["a"], (string)query["p"]));
        Assert.Contains("Treats", JsonSerializer.Deserialize<string[]>((string)query["s"]));
        Assert.Equal("XXX", (string)JsonNode.Parse((string)query["ab"])["StoreLocation"]);
        Assert.Equal(("CA", "Ontario"), (DataServerClient.ClientCountryCode, DataServerClient.ClientRegionCode));

        // The next start knows it before it asks, and needs no second copy, also when the first question failed.
        App.End();
        App.Start(App.Options);
        // The server refuses before the client starts, so the 7 below can only come from the kept
        // copy.
        _server.Answering = static _ => new("Come back later", 503);
        StartClient();
        treats = Load();
        Assert.Equal(7, treats.Count);
        var (answers, errors) = (0, 0);
        treats.ServerResponseReceived += _ => answers++;
        treats.ErrorReceived += _ => errors++;
        Until(() => errors == 1);
        _server.Answering = Answer;
        // Forgets the failed question, so that Assert.Single below meets the new one alone.
        _server.Questions.Clear();
        // A second asset asks, yet the answer is counted on the first. The question names the kept
        // hash as "Treats:new", and Answer replies ":hash:same" instead of the document.
        Load();
        Until(() => answers == 1);
        Assert.Equal(7, treats.Count);
        Assert.Contains("Treats:new", JsonSerializer.Deserialize<string[]>((string)Assert.Single(_server.Questions).Query["s"]));
        Assert.Empty(Complaints);
    }

    public static TheoryData<string, DataServerRequestError> Troubles => new()
    {
        { "silent", DataServerRequestError.Unknown },
        { "busy", DataServerRequestError.ServerError },
        { "garbage", DataServerRequestError.ServerError },
        { "half a letter", DataServerRequestError.ServerError },
        { "broken", DataServerRequestError.ServerError },
        { "refusing", DataServerRequestError.Invalid },
        { "unsigned", DataServerRequestError.VerificationError },
        { "forged", DataServerRequestError.VerificationError },
        { "gone", DataServerRequestError.NoInternet },
    };

    [Theory]
    [MemberData(nameof(Troubles))]
    public void A_bad_server_leaves_what_is_built_in_and_gets_another_chance(string trouble, DataServerRequestError expected)
    {
        _documents["Treats"] = """{ "Count": 7 }""";
        // An "unsigned" document lacks the zero character and the signature that Answer appends.
        // The last arm is for "forged", whose signature belongs to a count of 9 while the text
        // says 99. "gone" falls there too, but its error comes from the FailRate set below.
        _server.Answering = question => trouble switch
        {
            "silent" => new("", AfterSeconds: 60),
            "busy" => new("Come back later", 503),
            "garbage" => new("<html>Welcome to the hotel!</html>"),
            "half a letter" => new("""{ "query": { "s": ["\ud83d"] } }"""),
            "broken" => new("""{ "query": { "s": [ """, IsBroken: true),
            "refusing" => new("""{ "query": { "s": ["Treats"] }, "Treats": { "error": "Unknown game" } }"""),
            "unsigned" => new("""{ "query": { "s": ["Treats"] }, "Treats": "{ \"Count\": 99 }" }"""),
            _ => new($$"""{ "query": { "s": ["Treats"] }, "Treats": {{JsonSerializer.Serialize("{ \"Count\": 99 }\0" + Sign("{ \"Count\": 9 }"))}} }"""),
        };
        StartClient();
        if (trouble == "gone")
        {
            RodedInternetReachability.FailRate = 1;
        }
        var treats = Load();
        var errors = new List<DataServerRequestError>();
        // A request of its own beside the one from Load, because its callback tells the kind of
        // error.
        var request = new DataServerRequest { Key = "Treats" };
        request.RequestCallback += answer => errors.Add(answer.ErrorType);
        request.Send();
        // Silence has to outlast the client's ten seconds: about 100 frames at 0.1, but 5000 at
        // 0.002.
        Until(() => errors.Count > 0, trouble == "silent" ? 0.1f : 0.002f);
        Assert.Equal([expected], errors);
        Assert.Equal(3, treats.Count);

        _server.Answering = Answer;
        RodedInternetReachability.FailRate = 0;
        var again = Load();
        Until(() => again.Count == 7);
        // Of these troubles only "garbage" and "half a letter" are logged, as failures of parsing;
        // the others show in the error type alone.
        Assert.Equal(trouble is "garbage" or "half a letter", Complaints.Count > 0);
        Assert.All(Complaints, static complaint => Assert.Contains("Exception encountered whilst parsing", complaint, StringComparison.Ordinal));
    }

    [Fact]
    public void A_signed_document_that_cant_be_read_whole_is_refused_and_never_met_again()
    {
        _documents["Treats"] = """{ "Count": 7 }""";
        StartClient();
        var treats = Load();
        Until(() => treats.Count == 7);
        // All three get a valid signature, so only their content can have them refused: text for a
        // number, an object for a number, and a wrong type inside an override that applies to
        // every country.
        foreach (var nonsense in (string[])["""{ "Count": "many" }""", """{ "Count": {} }""", """{ "Count": 8, "Filters": { "RegionFilter": { "Content": [{ "Countries": ["*"], "Overrides": { "Count": true } }] } } }"""])
        {
            _documents["Treats"] = nonsense;
            Complaints.Clear();
            var errors = 0;
            treats.ErrorReceived += _ => errors++;
            treats.Load();
            Until(() => errors > 0);
            Assert.Equal(7, treats.Count);
            Assert.All(Complaints, static complaint => Assert.Contains("\"Treats\" is refused", complaint, StringComparison.Ordinal));
            // Count is read right after the start, before an answer can arrive, so the 7 shows
            // that the refused document has not replaced the kept one.
            Assert.Equal(7, Restart().Count);
        }

        // One that an earlier version kept all the same.
        UserFiles.WriteText(DataServerClient.Cache.GetFilePath("Treats"), $"{_documents["Treats"]}\0{Sign(_documents["Treats"])}");
        // The planted copy is signed correctly and refused all the same, which leaves the built-in
        // 3, and the second start ends no differently.
        Assert.Equal(3, Restart().Count);
        Assert.Equal(3, Restart().Count);

        // Puts the new asset into the captured variable, so that the next round adds its handler
        // to the asset of the running app.
        Treats Restart()
        {
            App.End();
            App.Start(App.Options);
            _server.Answering = static _ => new("Come back later", 503);
            StartClient();
            _server.Answering = Answer;
            return treats = Load();
        }
    }

    [Fact]
    public void A_signed_document_counts_for_its_own_key_and_until_a_newer_one_comes()
    {
        _documents["Treats"] = """{ "Count": 7, "Metadata": { "Key": "Treats", "Version": "2026.3.9" } }""";
        StartClient();
        var treats = Load();
        Until(() => treats.Count == 7);
        // Refused in turn for having no metadata, an older version, another document's key, and no
        // key. The last two carry a newer version, so a version alone is not enough.
        foreach (var other in (string[])["", """, "Metadata": { "Key": "Treats", "Version": "2026.3.8" }""", """, "Metadata": { "Key": "Hats", "Version": "2026.3.10" }""", """, "Metadata": { "Version": "2026.3.10" }"""])
        {
            Refuse($$"""{ "Count": 99{{other}} }""");
            Assert.Equal(7, treats.Count);
        }
        // Versions are compared number by number: 3.10 follows 3.9, though as text it would come
        // before it.
        _documents["Treats"] = """{ "Count": 8, "Metadata": { "Key": "Treats", "Version": "2026.3.10" } }""";
        treats.Load();
        Until(() => treats.Count == 8);

        // Nor where no copy of it is left.
        DataServerClient.Cache.Delete();
        App.End();
        App.Start(App.Options);
        StartClient();
        treats = Load();
        // The client still refuses 3.9 after 3.10 with its copies deleted, so what it has accepted
        // is remembered apart from them.
        Refuse("""{ "Count": 99, "Metadata": { "Key": "Treats", "Version": "2026.3.9" } }""");
        Assert.Equal(3, treats.Count);

        // Offers a document that has to fail and waits for the error. Handlers of earlier calls
        // stay on the asset, but each raises the counter of its own call.
        void Refuse(string document)
        {
            _documents["Treats"] = document;
            var errors = 0;
            treats.ErrorReceived += _ => errors++;
            treats.Load();
            Until(() => errors > 0);
        }
    }

    [Fact]
    public void Many_questions_go_together()
    {
        StartClient();
        for (var i = 0; i < 250; i++)
        {
            new DataServerRequest { Key = $"Key{i}" }.Send();
        }
        // One question holds at most 200 keys, so 250 need two.
        Until(() => _server.Questions.Count == 2);
        Assert.Equal(200, _server.Questions.Max(static question => JsonSerializer.Deserialize<string[]>((string)question.Query["s"]).Length));
    }

    [Fact]
    public void The_server_can_put_a_player_into_a_group()
    {
        _documents["ABTest"] = """{ "IsUserEligible": false, "UserGroups": [{ "Name": "Meter", "Variant": "B", "Configs": ["Treats"] }, { "Name": "", "Variant": "C", "Configs": ["Treats"] }, 3] }""";
        StartClient();
        // Of the three entries one counts; the one with an empty name and the bare number are
        // passed over.
        Until(static () => ABTest.Configuration.UserGroups.Count == 1);
        Assert.False(ABTest.Configuration.IsUserEligible);
        Assert.True(ABTest.Configuration.DetailsUpdatedEventRequired);

        // The next start tells the server, and a server that answers nothing for it changes nothing.
        App.End();
        App.Start(App.Options);
        _server.Questions.Clear();
        // Without documents the reply holds only the location and the list of keys, so the group
        // reported below comes from what the client kept.
        _documents.Clear();
        StartClient();
        Until(() => _server.Questions.Count == 1);
        var about = JsonNode.Parse((string)Assert.Single(_server.Questions).Query["ab"]);
        Assert.Equal(("Meter", "B", "Treats"), ((string)about["UserGroups"][0]["Name"], (string)about["UserGroups"][0]["Variant"], (string)about["UserGroups"][0]["Configs"][0]));
        Assert.False((bool)about["IsUserEligible"]);
    }

    /// <summary>
    /// Signs the ASCII bytes and returns Base64. A character outside ASCII would be signed as a
    /// question mark, so the documents here keep to ASCII.
    /// </summary>
    private static string Sign(string text) => Convert.ToBase64String(s_key.SignData(Encoding.ASCII.GetBytes(text), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));

    // As the game's start does it.
    private static void StartClient()
    {
        CoreServices.Set<IHardwareService>(HardwareInitializer.CreateService(DeviceFacts.Platform, new PermissionsService()));
        RodedInternetReachability.Instance.NetworkReachability = NetworkReachability.ReachableViaLocalAreaNetwork;
        // These are the settings the constructor wrote. IsOffline is taken from them before
        // Initialize, which is when the client starts its work.
        var settings = FrameworkSettings.Find<ConfigurationsSettings>();
        DataServerClient.IsOffline = settings.IsOffline;
        DataServerClient.Instance.Initialize(settings);
        Allow(SharedData.Events);
        RodedTelemetry.Initialize();
        ABTest.Initialize();
    }

    /// <summary>
    /// Returns at once with the built-in or kept values already readable; the server's answer needs
    /// frames, which Until runs.
    /// </summary>
    private static Treats Load()
    {
        var treats = DataAsset.Create<Treats>();
        treats.Load();
        return treats;
    }

    // The client gathers questions for a second and gives up after ten, which a busy machine must not use up.
    private void Until(Func<bool> isSo, float seconds = 0.002f)
    {
        // The first frames carry the client over its gathering second. The short ones after them
        // leave the server real time to answer while little game time passes.
        Frames(70);
        Until(isSo, pause: 2, seconds);
    }

    private LocalServer.Answer Answer(LocalServer.Question question)
    {
        // A key comes alone, as "Treats", or with the hash of the kept copy, as "Treats:new".
        var asked = JsonSerializer.Deserialize<string[]>((string)question.Query["s"]).Select(static key => key.Split(':')).ToArray();
        var answer = new JsonObject
        {
            ["IPLocationInfo"] = new JsonObject { ["country_iso_code"] = "CA", ["subdivision_1_name"] = "Ontario" },
            ["query"] = new JsonObject { ["s"] = new JsonArray([.. asked.Select(static key => JsonValue.Create(key[0]))]) },
        };
        foreach (var key in asked)
        {
            if (_documents.TryGetValue(key[0], out var document))
            {
                // Looks for the hash as literal text, so a document must be written with exactly
                // one space after the colon of ":hash" to be recognised.
                var isKnown = key.Length > 1 && document.Contains($"\":hash\": \"{key[1]}\"", StringComparison.Ordinal);
                answer[key[0]] = isKnown ? ":hash:same" : $"{document}\0{Sign(document)}";
            }
        }
        return new LocalServer.Answer(answer.ToJsonString());
    }

    private sealed class Treats : FilterableConfiguration
    {
        /// <summary>
        /// The 5 stands for nothing loaded, which keeps it apart from the built-in 3 and the
        /// server's 7.
        /// </summary>
        public int Count { get; private set; } = 5;

        public override string Key => "Treats";

        protected override void LoadFromJsonFile(JsonFile file) => Count = file.GetIntValue("Count", 5);
    }
}
