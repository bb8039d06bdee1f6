using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine.Assets;
using Engine.Device;
using Engine.Drawing;
using Roded.Downloads;
using Roded.Downloads.Requests;
using Roded.Hardware;
using Roded.Networking;
using Roded.Services;
using Roded.Tests.Networking;

namespace Roded.Tests.Downloads;

/// <summary>Single files from a small server, and the callbacks of their requests.</summary>
public sealed class AssetRequestTests : RodedTest
{
    private const string Live = "/0.0.0/dev/";

    private readonly ServedFiles _served = new();
    private readonly LocalServer _server;

    public AssetRequestTests()
    {
        _server = new LocalServer(_served.Answer);
        Write("AssetDownloader/AssetDownloaderConfiguration.asset.json", $$"""{ "type": "AssetDownloaderConfiguration", "_remoteHost": "{{new Uri(_server.Address).Authority}}", "_signedCookiePairs": ["a=1", "b=2", "a=1"] }""");
        RodedInternetReachability.Instance.NetworkReachability = NetworkReachability.ReachableViaLocalAreaNetwork;
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_manifest_leads_to_the_newest_version_and_the_old_one_stays_until_that_is_here()
    {
        Serve("Map.manifest", """{ "RelativePath": "Maps/One.txt", "AssetFileHash": "1" }""");
        Serve("Maps/One.txt", "one");
        Assert.Equal("succeeded completed Maps/One.txt", Fetch("Map.manifest"));

        // The file of the new entry isn't there yet.
        Serve("Map.manifest", """{ "RelativePath": "Maps/Two.txt", "AssetFileHash": "2" }""");
        Assert.Equal("failed completed Maps/Two.txt", Fetch("Map.manifest"));
        Assert.Equal("one", Read("Maps/One.txt"));
        Serve("Maps/Two.txt", "two");
        Assert.Equal("succeeded completed Maps/Two.txt", Fetch("Map.manifest"));
        Assert.Equal((null, "two"), (Read("Maps/One.txt"), Read("Maps/Two.txt")));

        // The same file in another version; then nothing new, then no server.
        Serve("Map.manifest", """{ "RelativePath": "Maps/Two.txt", "AssetFileHash": "3" }""");
        Serve("Maps/Two.txt", "three");
        Assert.Equal("succeeded completed Maps/Two.txt", Fetch("Map.manifest"));
        _server.Questions.Clear();
        Assert.Equal("succeeded completed Maps/Two.txt", Fetch("Map.manifest"));
        Assert.DoesNotContain(_server.Questions, static question => question.Method == "GET");
        _server.Dispose();
        Assert.Equal("succeeded completed Maps/Two.txt", Fetch("Map.manifest"));
        Assert.Equal("three", Read("Maps/Two.txt"));
        Assert.Equal(["Map.manifest", "Maps/Two.asset_manifest", "Maps/Two.txt"], Files.PersistentAssets.Folder.Files);
    }

    [Theory]
    [InlineData("../../saves.txt")]
    [InlineData("/etc/passwd.txt")]
    [InlineData("Map.manifest")]
    [InlineData("Maps/One")]
    [InlineData("Maps/One.exe")]
    [InlineData("")]
    public void Whoever_waits_for_a_manifest_that_leads_nowhere_hears_of_it(string path)
    {
        Serve("Map.manifest", $$"""{ "RelativePath": "{{path}}", "AssetFileHash": "1" }""");
        Assert.Equal("failed completed Map.manifest", Fetch("Map.manifest"));
        Assert.Empty(Files.PersistentAssets.Folder.Files);
    }

    [Fact]
    public void One_that_breaks_off_for_good_ends_and_goes_on_only_while_it_is_wanted()
    {
        Serve("Map.txt", new string('m', 50_000));
        _served.BreaksAfter = 20_000;
        // Nobody here has it on his list.
        Assert.Equal("failed completed Map.txt", Fetch("Map.txt"));
        Assert.Equal("failed completed Map.txt", Fetch("Map.txt"));
        Assert.Empty(_served.WentOnFrom);
        Serve("Manifest.json", """{ "Map.txt": { "hash": "", "date": "" } }""");
        ManifestManager.InitializeManifest();
        Until(static () => ManifestManager.IsInitialized);
        ManifestManager.LocalManifest.AddFromServerManifest("Map.txt", saveImmediate: false);
        Fetch("Map.txt");
        Fetch("Map.txt");
        Assert.Equal(50_000, Read("Map.txt").Length);
        Assert.NotEmpty(_served.WentOnFrom);
        Assert.Equal("a=1;b=2", _server.Questions.Last().Headers.Cookie);
    }

    [Theory]
    // The server says how much it is, or doesn't.
    [InlineData("Map.txt", 6, "failed completed Map.txt")]
    [InlineData("Map.txt", 7, "succeeded completed Map.txt")]
    [InlineData("None.txt", int.MaxValue, "failed completed None.txt")]
    public void Nothing_is_fetched_that_has_no_room(string path, long room, string told)
    {
        CoreServices.Set<IHardwareService>(new SmallDisk());
        SmallDisk.FreeSpace = room;
        Serve("Map.txt", "123456");
        Assert.Equal(told, Fetch(path));
        Assert.Equal(told.StartsWith('s') ? 1 : 0, _server.Questions.Count(static question => question.Method == "GET"));
    }

    [Theory]
    [InlineData(true, "One.txt failed completed", 1)]
    [InlineData(false, "One.txt failed Two.txt completed", 2)]
    public void One_file_of_many_that_does_not_come_ends_all_or_only_itself(bool endsAll, string told, int asked)
    {
        Serve("One.txt", "one");
        Serve("Two.txt", "two");
        var heard = new List<string>();
        // One file is named twice, and one is of an unknown type.
        var request = new BulkRequest("Maps", ["One.txt", "", "One.txt", "Map.exe", "Two.txt"]) { AbortOnChildRequestFailed = endsAll };
        request.OnChildRequestSucceeded += done => heard.Add(done.RelativePath);
        request.OnSucceeded += _ => heard.Add("succeeded");
        request.OnFailed += _ => heard.Add("failed");
        request.OnCompleted += _ => heard.Add("completed");
        request.StartDownload();
        Until(() => heard.Contains("completed"));
        Assert.Equal((told, FailReason.InvalidRequest), (string.Join(' ', heard), request.FailReason));
        Assert.Equal((4, 3, asked), (request.Count, request.RequestQueue.Count, _server.Questions.Count));
    }

    [Fact]
    public void Whoever_waits_for_a_turn_that_never_comes_hears_of_it()
    {
        _server.Answering = static _ => new("", AfterSeconds: 60);
        var downloader = AssetDownloader.Instance;
        downloader.SetMaxConcurrentRequests(1);
        var requests = new[] { "One.txt", "Two.txt", "Two.txt" }.Select(static path => RequestFactory.CreateRequest(path).StartDownload()).ToArray();
        downloader.ClearRequestQueue();
        Assert.Equal([false, true, true], requests.Select(static request => request.IsDone));
        downloader.AbortAllRequests();
        Assert.True(requests[0].IsDone);
    }

    [Fact]
    public void Another_picture_stands_for_one_that_does_not_come()
    {
        var star = new Texture(4, 4);
        _served.Files[Live + "Ship.png"] = PictureFile.ToPng(new Texture(3, 2));
        var seen = new List<int>();
        foreach (var (name, fallback) in (ReadOnlySpan<(string, Texture)>)[("Ship.png", null), ("None.png", star), ("None.png", null)])
        {
            var request = RequestFactory.CreateRequest<TextureDownloadRequest>(name);
            request.SetFallbackTexture(fallback);
            request.OnSucceeded += done => seen.Add(IfAlive(((TextureDownloadRequest)done).GetRequestContents())?.Width ?? 0);
            request.StartDownload();
            Until(() => request.IsDone);
        }
        Assert.Equal([3, 4], seen);
        Assert.Throws<InvalidOperationException>(static () => RequestFactory.CreateRequest("Ship"));
        Assert.Throws<NotSupportedException>(static () => RequestFactory.CreateRequest("Ship.PNG"));
    }

    [Fact]
    public void A_bundle_is_opened_only_when_the_packs_know_it()
    {
        Write("Toy.asset.json", "{}");
        using var bytes = new MemoryStream();
        Bundle.Write(bytes, Engine.App.Options.ContentRoot, ["Toy.asset.json"]);
        var path = AssetLocator.GetBundlePath("Toys.bundle");
        _served.Files[Live + path] = bytes.ToArray();
        var request = RequestFactory.CreateRequest<BundleDownloadRequest>("Toys.bundle");
        request.StartDownload();
        Until(() => request.IsDone);
        var file = Files.GetLocalPath(path);
        Assert.Equal((AssetBundleFormat.Version53AndAbove, true), (new AssetBundleInfo(file).Format, new AssetBundleInfo(file).IsValid));
        Assert.Null(request.GetRequestContents());
        File.AppendAllText(file, "!");
        Assert.Equal((AssetBundleFormat.Version53AndAbove, false), (new AssetBundleInfo(file).Format, new AssetBundleInfo(file).IsValid));
    }

    private void Serve(string path, string text) => _served.Files[Live + path] = Encoding.UTF8.GetBytes(text);

    private static string Read(string path) => UserFiles.ReadText("Content/" + path);

    // The callbacks that come, each with the name of its file.
    private string Fetch(string path)
    {
        var told = new List<string>();
        var request = RequestFactory.CreateRequest(path);
        request.OnSucceeded += _ => told.Add("succeeded");
        request.OnFailed += _ => told.Add("failed");
        request.OnCompleted += done => told.AddRange("completed", done.RelativePath);
        request.StartDownload();
        Until(() => request.IsDone && told.Contains("completed"));
        return string.Join(' ', told);
    }
}
