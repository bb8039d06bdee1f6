/*
 * Checks configurations without a server: built-in documents, the filters that override values for
 * some players, the general ConfigurationManager, overrides of saves, and the small helpers for
 * versions, countries and addresses. Most tests write a document or hand over JSON text, load it
 * into the Treats class at the end, and compare its Count with the events that were raised. The
 * client, SaveManager and ConfigurationManager are reached through static members, so a test sets
 * the country, the saves or the offline switch before it loads what depends on them.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using Engine.Objects;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Configurations.Initialization;
using Roded.Extensions;
using Roded.Json;
using Roded.Saving;

namespace Roded.Tests.Configurations;

public sealed class ConfigurationTests : RodedTest
{
    [Fact]
    public void Built_in_content_arrives_before_and_after_the_client_starts()
    {
        Write("Configs/Treats.json", """{ "Count": 3, "Metadata": { "Version": "1.2" } }""");
        var facts = new UserFacts();
        DynamicConfiguration.UserProperties = facts;
        var treats = DataAsset.Create<Treats>();
        var updates = 0;
        treats.Updated += _ => updates++;
        Assert.Equal(5, treats.Count);
        // Works before the client is initialized: the built-in document is read at once and Count
        // goes from 5 to 3.
        treats.Load();
        Assert.Equal((3, 1), (treats.Count, updates));

        DataServerClient.IsOffline = true;
        var answers = 0;
        treats.ServerResponseReceived += _ => answers++;
        // The load made earlier gets its answer now. The content is the same, so answers rises to
        // 1 while updates stays at 1.
        DataServerClient.Instance.Initialize(DataAsset.Create<ConfigurationsSettings>());
        Assert.Equal((3, 1, 1), (treats.Count, updates, answers));
        treats.LoadFromJsonString("""{ "Count": 4, ":hash": "a" }""");
        treats.LoadFromJsonString("""{ "Count": 4, ":hash": "b" }""");
        treats.LoadFromJsonString("{}");
        // The three texts make one update between them: the same count under another hash is no
        // news, and an empty document is passed over, or Count would have fallen back to 5.
        Assert.Equal((4, 2), (treats.Count, updates));
        Assert.Equal(["CONFIG_TREATS=local", "CONFIG_TREATS=dataServer"], facts.Set);
        // The property is static and would otherwise go on reporting to this test's list.
        DynamicConfiguration.UserProperties = null;
    }

    /// <summary>
    /// The second case writes a file under another key, so Treats finds no document: Count keeps
    /// its 5, nothing is read, and the load ends in an error instead of an answer.
    /// </summary>
    [Theory]
    [InlineData("Configs/Treats.json", 3, 1, 1, 0)]
    [InlineData("Configs/Others.json", 5, 0, 0, 1)]
    public void Offline_the_built_in_document_is_the_answer_and_read_once(string file, int count, int updates, int answers, int errors)
    {
        Write(file, """{ "Count": 3 }""");
        DataServerClient.PrewarmInstance();
        DataServerClient.IsOffline = true;
        // The handlers change the fields of this one captured tuple, which is then compared as a
        // whole.
        var heard = (Updates: 0, Answers: 0, Errors: 0);
        var treats = DataAsset.Create<Treats>();
        treats.Updated += _ => heard.Updates++;
        treats.ServerResponseReceived += _ => heard.Answers++;
        treats.ErrorReceived += _ => heard.Errors++;
        treats.Load();
        Assert.Equal((count, (updates, answers, errors)), (treats.Count, heard));
        // With what its filters say, and then as new content.
        Assert.Equal(updates * 2, treats.ReadCount);
    }

    [Fact]
    public void Only_a_change_of_version_is_told()
    {
        var metadata = new DynamicConfiguration.Metadata();
        var told = new List<string>();
        metadata.VersionChanged += (previous, current) => told.Add($"{previous}>{current}");
        foreach (var text in new[] { "1.0", "1.0", "rubbish", "2.1" })
        {
            metadata.Load(new Hashtable { ["Metadata"] = new Hashtable { ["Version"] = text } });
        }
        metadata.Load([]);
        // The first 1.0 is not told, and the second is no change. "rubbish" counts as 0.0.0, which
        // gives the first entry, and 2.1 the second. A table without metadata tells nothing.
        Assert.Equal(["1.0>0.0.0", "0.0.0>2.1"], told);
    }

    /// <summary>
    /// Each case pairs a "Filters" member with the count it must lead to; the document itself says
    /// 3, so 3 means that no override applied. An EndTime that can't be read sets no limit and a
    /// DateTimeFilter without times applies, whereas an empty LessThan, a SaveManagerFilter without
    /// pairs, or one that expects 0 of a key never saved does not. Unknown filters and empty ones
    /// do no harm.
    /// </summary>
    public static TheoryData<string, int> Filters() => new()
    {
        // The later one of equal entries counts, and whole members are replaced.
        { """{ "RegionFilter": { "Content": [{ "Countries": ["*"], "Overrides": { "Count": 7 } }, { "Countries": ["*"], "Overrides": { "Count": 8 } }] } }""", 8 },
        { """{ "RegionFilter": { "Content": [{ "Countries": ["CA"], "Regions": ["Ontario"], "Overrides": { "Count": 7 } }] } }""", 7 },
        { """{ "RegionFilter": { "Content": [{ "Countries": ["CA"], "Regions": ["Quebec"], "Overrides": { "Count": 7 } }] } }""", 3 },
        { """{ "RegionFilter": { "Content": [{ "Countries": ["CA"], "Regions": ["Quebec", "*"], "Overrides": { "Count": 7 } }] } }""", 7 },
        // The higher priority has the last word; the old form has none and comes first.
        { """{ "RegionFilter": { "Priority": 9, "Content": [{ "Countries": ["*"], "Overrides": { "Count": 9 } }] }, "DateTimeFilter": { "Priority": 2, "Content": [{ "Overrides": { "Count": 2 } }] } }""", 9 },
        { """{ "RegionFilter": [{ "Countries": ["*"], "Overrides": { "Count": 1 } }], "DateTimeFilter": { "Priority": 2, "Content": [{ "Overrides": { "Count": 2 } }] } }""", 2 },
        { """{ "DateTimeFilter": { "Content": [{ "StartTime": "01/01/2020 00:00:00", "Overrides": { "Count": 7 } }] } }""", 7 },
        { """{ "DateTimeFilter": { "Content": [{ "EndTime": "01/01/2020 00:00:00", "Overrides": { "Count": 7 } }] } }""", 3 },
        { """{ "DateTimeFilter": { "Content": [{ "EndTime": "2020", "Overrides": { "Count": 7 } }] } }""", 7 },
        { """{ "OSVersionFilter": { "Content": [{ "LessThan": "", "Overrides": { "Count": 7 } }] } }""", 3 },
        { """{ "SaveManagerFilter": { "Content": [{ "AnyKeyValuePairs": [{ "Key": "Kicks", "ExpectedValue": 0 }], "Overrides": { "Count": 7 } }] } }""", 3 },
        { """{ "SaveManagerFilter": { "Content": [{ "AllKeyValuePairs": [{ "Key": "Treats", "ExpectedValue": 2 }, { "Key": "Pup", "ValueType": "String", "ExpectedValue": "Dorvo" }], "Overrides": { "Count": 7 } }] } }""", 7 },
        { """{ "SaveManagerFilter": { "Content": [{ "Overrides": { "Count": 7 } }] } }""", 3 },
        { """{ "InternalDeviceFilter": { "Content": [{ "Overrides": { "Count": 7 } }] }, "Misspelt": { "Content": [] }, "RegionFilter": {} }""", 3 },
    };

    [Theory]
    [MemberData(nameof(Filters))]
    public void Some_players_get_other_values(string filters, int count)
    {
        // Saves and location have to stand before the document is loaded, because the filters are
        // weighed during LoadFromJsonString. They match the cases above: Treats is 2, Pup is
        // Dorvo, and the place is Ontario in CA.
        SaveManager.Instance.Load();
        SaveManager.Instance.Save("Treats", 2, false);
        SaveManager.Instance.Save("Pup", "Dorvo", false);
        (DataServerClient.Locale.CountryCode, DataServerClient.Locale.RegionCode) = ("CA", "Ontario");
        var treats = DataAsset.Create<Treats>();
        treats.LoadFromJsonString($$"""{ "Count": 3, "Filters": {{filters}} }""");
        Assert.Equal(count, treats.Count);
    }

    /// <summary>
    /// The number after the system's name is taken, so 11 and not the API level 30. A description
    /// of another form comes back whole, as "Unix 6.1" does.
    /// </summary>
    [Theory]
    [InlineData("Android OS 11 / API-30", "11")]
    [InlineData("Mac OS X 10.15.7", "10.15.7")]
    [InlineData("Unix 6.1", "Unix 6.1")]
    public void A_system_s_version_is_found_in_what_it_says(string description, string version)
        => Assert.Equal(version, OSVersionFilter.GetOSVersionNumber(description));

    [Fact]
    public void General_values_can_be_tried_out_and_forced_into_saves()
    {
        Write("Configs/Configurations.json", """{ "Speed": 1.5, "Name": "Town" }""");
        Write("Configs/SaveManager.json", """{ "SaveManagerOverrides": { "Treats": 9, "": 1 } }""");
        var manager = ConfigurationManager.Instance;
        // Before Initialize the document is not read, and the caller's own default of 2 comes
        // back.
        Assert.Equal(2, manager.GetIntValue("Speed", 2));
        manager.Initialize();
        Assert.Equal((1.5f, "Town", true), (manager.GetFloatValue("Speed", 0), manager.GetStringValue("Name", ""), manager.GetBoolValue("Missing", true)));
        manager.UseCustomConfigFile(true);
        manager.UpdateCustomFile("""{ "Speed": 3 }""");
        Assert.Equal((3f, true), (manager.GetFloatValue("Speed", 0), manager.IsUsingCustomFile));
        // Switching the custom file off brings back the document's 1.5.
        manager.UseCustomConfigFile(false);
        Assert.Equal(1.5f, manager.GetFloatValue("Speed", 0));

        var saves = SaveManager.Instance;
        saves.Load();
        // The constructor does the work by writing the overrides into the saves, so the object
        // need not be kept. The entry with the empty key must not get in the way of the 9 for
        // Treats.
        _ = new SaveDataOverrides(saves);
        Assert.Equal(9, saves.Load("Treats", 0));
    }

    [Fact]
    public void A_document_replaces_what_was_tried_out_without_one()
    {
        var manager = ConfigurationManager.Instance;
        manager.Initialize();
        // No document was written and UseCustomConfigFile is not called, yet the custom text
        // counts until a document arrives.
        manager.UpdateCustomFile("""{ "Speed": 3 }""");
        Assert.Equal(3, manager.GetIntValue("Speed", 0));
        manager.CurrentConfiguration.LoadFromJsonString("""{ "Speed": 4 }""");
        Assert.Equal(4, manager.GetIntValue("Speed", 0));
    }

    [Fact]
    public void A_country_can_not_name_a_folder_elsewhere()
    {
        var locale = DataServerClient.Locale;
        // The country becomes a folder in the cache's path, so whatever could lead out of it is
        // replaced by XX.
        foreach (var (given, kept) in new[] { ("CA", "CA"), ("../..", "XX"), ("", "XX"), ("a/b", "XX"), ("..", "XX") })
        {
            locale.CountryCode = given;
            Assert.Equal(kept, locale.CountryCode);
        }
        // The last case left the country at XX, and an unknown country counts as one where the
        // rules apply.
        Assert.True(DataServerClient.IsGdprComplianceRequired("any"));
        locale.CountryCode = "CA";
        Assert.False(DataServerClient.IsGdprComplianceRequired("any"));
        var cache = DataServerClient.Cache;
        cache.Write("a.b", "text");
        Assert.Equal(("text", ""), (cache.Read("a.b"), cache.Read("other")));
        // The path is made of the whole key, the country and the region, which is XX as long as
        // none is set. The file is named after the part of the key before the dot.
        Assert.EndsWith("a.b/CA/XX/a.json", cache.GetFilePath("a.b").Replace('\\', '/'), StringComparison.Ordinal);
    }

    [Fact]
    public void The_address_for_us_or_for_all_is_taken()
    {
        Assert.Equal("g", new PlatformSpecificUrl(new Hashtable { ["GOOGLEPLAY"] = "g", ["DEFAULT"] = "d" }).Url);
        // An empty address for the platform counts as none and DEFAULT steps in; a value that is
        // not text, such as the 1, does not disturb the reading.
        Assert.Equal("d", new PlatformSpecificUrl(new Hashtable { ["GOOGLEPLAY"] = "", ["DEFAULT"] = "d", ["X"] = 1 }).Url);
        Assert.Equal("", new PlatformSpecificUrl().Url);
    }

    private sealed class Treats : FilterableConfiguration
    {
        public override string Key => nameof(Treats);

        public int Count { get; private set; } = 5;

        public int ReadCount { get; private set; }

        /// <summary>
        /// Counts its own calls, which lets a test tell a document read once more from one whose
        /// values merely stayed the same.
        /// </summary>
        protected override void LoadFromJsonFile(JsonFile file)
        {
            Count = file.Values.GetValue(nameof(Count), 5);
            ReadCount++;
        }
    }

    private sealed class UserFacts : IUserProperties
    {
        public List<string> Set { get; } = [];

        /// <summary>
        /// Keeps the order of the calls, so a test can see that "local" came before "dataServer".
        /// </summary>
        public void SetUserProperty(string name, string value) => Set.Add(string.Create(CultureInfo.InvariantCulture, $"{name}={value}"));
    }
}
