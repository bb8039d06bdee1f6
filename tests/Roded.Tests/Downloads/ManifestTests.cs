using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Engine.Device;
using Roded.Downloads;
using Roded.Downloads.Requests;
using Roded.Networking;
using Roded.Tests.Networking;

namespace Roded.Tests.Downloads;

/// <summary>A folder that is kept like that of a small server.</summary>
public sealed class ManifestTests : RodedTest
{
    private const string Live = "/0.0.0/dev/";

    private readonly ServedFiles _served = new();
    private readonly LocalServer _server;

    public ManifestTests()
    {
        _server = new LocalServer(_served.Answer);
        Write("AssetDownloader/AssetDownloaderConfiguration.asset.json", $$"""{ "type": "AssetDownloaderConfiguration", "_remoteHost": "{{new Uri(_server.Address).Authority}}" }""");
        Start();
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Five_hundred_files_are_kept_like_the_servers_through_breaks_changes_and_restarts()
    {
        var files = Enumerable.Range(0, 500).ToDictionary(static i => $"Maps/{i % 7}/Map{i}.txt", static i => new string((char)('a' + (i % 20)), 100 + (i * 40)));
        Serve(files);
        Initialize();
        foreach (var path in ManifestManager.ServerManifest)
        {
            ManifestManager.LocalManifest.AddFromServerManifest(path, saveImmediate: false);
        }
        Assert.Equal(500, ManifestManager.OutdatedFiles.Count);
        // Each tenth answer or so ends too soon.
        (_served.BreaksAfter, _served.BreaksLeft) = (15_000, 5);
        Update();
        Assert.Equal(5, ManifestManager.OutdatedFiles.Count);
        Update();
        Assert.Equal(5, _served.WentOnFrom.Count);
        AssertLikeServer();

        // Some change, and the game was closed.
        foreach (var path in files.Keys.Take(30))
        {
            files[path] += "!";
        }
        Serve(files);
        Restart();
        _server.Questions.Clear();
        Initialize();
        Assert.Equal(30, ManifestManager.OutdatedFiles.Count);
        Update();
        Assert.Equal(31, _server.Questions.Count(static question => question.Method == "GET"));
        AssertLikeServer();

        // All change, and the game ends three times before they are here.
        foreach (var path in files.Keys)
        {
            files[path] = "new " + files[path];
        }
        Serve(files);
        for (var i = 0; i < 3; i++)
        {
            Initialize();
            ManifestManager.UpdateAllOutdated();
            var left = ManifestManager.OutdatedFiles.Count;
            Until(() => ManifestManager.OutdatedFiles.Count < left - 20);
            Restart();
            Assert.All(files, static file => Assert.Contains(File.ReadAllText(UserFiles.PathOf("Content/" + file.Key)), (string[])[file.Value, file.Value[4..]]));
        }
        Initialize();
        Assert.InRange(ManifestManager.OutdatedFiles.Count, 1, 440);
        Update();
        AssertLikeServer();

        // One that somebody has thrown away comes again, and without the server all stays as it is.
        File.Delete(UserFiles.PathOf("Content/Maps/0/Map0.txt"));
        Assert.Equal(["Maps/0/Map0.txt"], ManifestManager.OutdatedFiles);
        Update();
        _server.Dispose();
        Restart();
        Initialize();
        Assert.Empty(ManifestManager.OutdatedFiles);
        AssertLikeServer();

        void AssertLikeServer() => Assert.All(files, static file => Assert.Equal(file.Value, File.ReadAllText(UserFiles.PathOf("Content/" + file.Key))));
    }

    [Fact]
    public void A_good_copy_stays_when_the_server_has_something_else()
    {
        Serve(new() { ["Map.txt"] = "old" });
        Initialize();
        ManifestManager.LocalManifest.AddFromServerManifest("Map.txt", saveImmediate: true);
        Update();
        Serve(new() { ["Map.txt"] = "new" });
        _served.Files[Live + "Map.txt"] = "<?xml version=\"1.0\"?><Error/>"u8.ToArray();
        Initialize();
        Update();
        Assert.Equal((FailReason.InvalidResponse, "old"), (ManifestManager.BulkRequest.FailReason, File.ReadAllText(UserFiles.PathOf("Content/Map.txt"))));
        _served.Files.TryRemove(Live + "Map.txt", out _);
        Update();
        Assert.Equal((FailReason.InvalidResponse, "old"), (ManifestManager.BulkRequest.FailReason, File.ReadAllText(UserFiles.PathOf("Content/Map.txt"))));
    }

    [Theory]
    [InlineData("../preferences.json")]
    [InlineData("/etc/passwd")]
    [InlineData("a/../../b")]
    [InlineData(@"..\\b")]
    [InlineData("C:/b")]
    [InlineData("Local.json")]
    [InlineData("Manifest.json")]
    [InlineData("")]
    public void No_name_of_the_servers_leads_out_of_the_folder(string name)
    {
        _served.Files[Live + "Manifest.json"] = Encoding.UTF8.GetBytes($$"""{ "{{name}}": { "hash": "0" }, "good": { "hash": "1" }, "bad": 3 }""");
        Initialize();
        Assert.Equal(["good"], ManifestManager.ServerManifest);
        Assert.Contains("is no name for a file", Assert.Single(Complaints), StringComparison.Ordinal);
    }

    [Fact]
    public void Only_so_many_run_side_by_side_and_two_for_one_file_are_one()
    {
        foreach (var i in Enumerable.Range(0, 6))
        {
            _served.Files[$"{Live}{i}.txt"] = Encoding.UTF8.GetBytes($"{i}");
        }
        var downloader = AssetDownloader.Instance;
        downloader.SetMaxConcurrentRequests(2);
        var ended = new List<string>();
        foreach (var i in (int[])[0, 1, 2, 3, 1, 4])
        {
            var request = RequestFactory.CreateRequest($"{i}.txt");
            request.OnSucceeded += done => ended.Add(((TextDownloadRequest)done).GetRequestContents());
            request.StartDownload();
        }
        Assert.Equal((2, AssetDownloadState.Downloading, AssetDownloadState.NotStarted), (downloader.ActiveDownloadRequests.Count, downloader.GetRequestState("4.txt"), downloader.GetRequestState("5.txt")));
        Until(() => ended.Count == 6);
        Assert.Equal(["0", "1", "1", "2", "3", "4"], ended.Order());
        Assert.Equal(5, _server.Questions.Count);
        Assert.False(downloader.IsDownloading);

        // A request must not block others for good when the game is left.
        _server.Answering = static _ => new("", AfterSeconds: 60);
        var reasons = new List<FailReason>();
        downloader.YieldNewRequests();
        foreach (var name in (string[])["a.txt", "b.txt", "c.txt", "d.txt"])
        {
            var request = RequestFactory.CreateRequest(name);
            request.OnCompleted += done => reasons.Add(done.FailReason);
            request.StartDownload();
        }
        Assert.Empty(downloader.ActiveDownloadRequests);
        downloader.ResumeYieldedRequests();
        Assert.Equal(2, downloader.ActiveDownloadRequests.Count);
        downloader.AbortAllRequests();
        Until(() => reasons.Count == 4);
        Assert.All(reasons, static reason => Assert.Equal(FailReason.Cancelled, reason));
        Assert.False(downloader.IsDownloading);
        Assert.Throws<ArgumentException>(() => downloader.SetMaxConcurrentRequests(0));
    }

    private static void Start() => RodedInternetReachability.Instance.NetworkReachability = NetworkReachability.ReachableViaLocalAreaNetwork;

    private static void Restart()
    {
        App.End();
        App.Start(App.Options);
        Start();
    }

    private void Serve(Dictionary<string, string> files)
    {
        foreach (var (path, text) in files)
        {
            _served.Files[Live + path] = Encoding.UTF8.GetBytes(text);
        }
        var list = files.Select(static file => $$"""  "{{file.Key}}": { "hash": "{{Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(file.Value)))}}", "date": "today" }""");
        _served.Files[Live + "Manifest.json"] = Encoding.UTF8.GetBytes($"{{\n{string.Join(",\n", list)}\n}}");
    }

    private void Initialize()
    {
        ManifestManager.InitializeManifest();
        Until(static () => !ManifestManager.IsInitializing);
    }

    private void Update()
    {
        var isComplete = false;
        void Complete() => isComplete = true;
        ManifestManager.DownloadComplete += Complete;
        ManifestManager.UpdateAllOutdated();
        Until(() => isComplete);
        ManifestManager.DownloadComplete -= Complete;
    }
}
