using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Roded.Downloads.Requests;
using Roded.Hardware;
using Roded.Services;
using Roded.Tests.Networking;

namespace Roded.Tests.Downloads;

/// <summary>Pictures from a real server, and the copies that are kept of them.</summary>
public sealed class ContentProviderTests : RodedTest
{
    private readonly ServedFiles _served = new();
    private readonly LocalServer _server;
    private readonly List<string> _told = [];

    private ContentProvider _pictures;

    public ContentProviderTests()
    {
        _server = new LocalServer(_served.Answer);
        _served.Files["/apps/ship.png"] = _served.Files["/apps/star.png"] = _served.Files["/old.png"] = PictureFile.ToPng(new Texture(3, 2));
        CoreServices.Set<IHardwareService>(new SmallDisk());
        SmallDisk.FreeSpace = 1_000_001;
        Start();
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_picture_is_fetched_once_and_shown_from_then_on()
    {
        Assert.Null(_pictures.GetTextureForUri(At("apps/ship.png")));
        // A second request for the same picture waits for the same download.
        Download("apps/ship.png");
        Download("apps/ship.png?big");
        Until(2);
        Assert.Equal(["completed", "over", "over"], _told.Order());
        Assert.Equal((3, 2), (_pictures.GetTextureForRemoteUri(At("apps/ship.png")).Width, _pictures.GetTextureForUri(At("apps/ship.png?big")).Height));
        Assert.Single(_server.Questions);

        Start();
        Download("apps/ship.png");
        Assert.Equal(["over", "completed"], _told);
        Assert.True(_pictures.IsAssetAvailable(At("apps/ship.png")));
        Assert.Single(_server.Questions);
    }

    [Theory]
    [InlineData("gone", "apps/none.png")]
    [InlineData("away", "apps/ship.png")]
    [InlineData("full", "apps/ship.png")]
    [InlineData("no name", "apps/a%00.part")]
    public void Whoever_asks_is_told_also_when_nothing_comes(string trouble, string name)
    {
        SmallDisk.FreeSpace = trouble == "full" ? 1_000_000 : 1_000_001;
        if (trouble == "away")
        {
            _server.Dispose();
        }
        Download(name);
        Until(1);
        Assert.Equal(["over", "failed"], _told);
        Assert.Equal((false, 0), (_pictures.IsAssetAvailable(At(name)), _pictures.TextureCount));
        Assert.Null(_pictures.GetTextureForRemoteUri(At(name)));
    }

    [Theory]
    [InlineData("a page")]
    [InlineData("a huge picture")]
    [InlineData("a broken picture")]
    [InlineData("half a picture")]
    public void What_comes_instead_of_a_picture_is_forgotten_and_the_next_answer_heals_it(string lie)
    {
        var honest = _served.Files["/apps/ship.png"];
        var bytes = lie switch
        {
            "a page" => "<html>Accept our terms</html>"u8.ToArray(),
            "a huge picture" => PictureFile.ToPng(new Texture(2049, 1)),
            "half a picture" => HalfOf(PictureFile.ToPng(PaintColourful())),
            _ => [.. honest.AsSpan(0, 45), .. new byte[200], .. honest.AsSpan(^12)],
        };
        _served.Files["/apps/ship.png"] = bytes;
        Download("apps/ship.png");
        Until(1);
        Assert.Equal(["over", "failed"], _told);
        Assert.Equal((false, false), (_pictures.IsAssetAvailable(At("apps/ship.png")), File.Exists(Kept("apps/ship.png"))));

        // An earlier version kept it.
        Directory.CreateDirectory(Path.GetDirectoryName(Kept("apps/ship.png"))!);
        File.WriteAllBytes(Kept("apps/ship.png"), bytes);
        _served.Files["/apps/ship.png"] = honest;
        // What is broken in its middle shows only when it is unpacked, and so is asked for by the next start.
        for (var i = lie == "a broken picture" ? 0 : 1; i < 2; i++)
        {
            Start();
            Download("apps/ship.png");
            Until(1);
            _pictures.GetTextureForUri(At("apps/ship.png"));
        }
        Assert.Equal(3, _pictures.GetTextureForUri(At("apps/ship.png")).Width);
    }

    [Fact]
    public void Another_picture_under_the_same_name_is_never_shown()
    {
        var ship = $"apps/ship.png#{Convert.ToHexString(SHA256.HashData(_served.Files["/apps/ship.png"]))}";
        Download(ship);
        Until(1);
        Assert.True(_pictures.IsAssetAvailable(At(ship)));
        // The right one is here, so nobody is asked.
        Start();
        Download(ship);
        Until(1);
        Assert.Equal((3, 1), (_pictures.GetTextureForUri(At(ship)).Width, _server.Questions.Count));

        File.WriteAllBytes(Kept("apps/ship.png"), _served.Files["/apps/ship.png"] = PictureFile.ToPng(new Texture(5, 5)));
        Start();
        Download(ship);
        Until(1);
        Assert.Equal(["over", "failed"], _told);
        Assert.False(_pictures.IsAssetAvailable(At(ship)));
    }

    [Fact]
    public void What_nobody_wants_any_more_goes_and_nothing_else()
    {
        UserFiles.WriteText("apps/saves", "mine");
        foreach (var name in (string[])["apps/ship.png", "apps/star.png", "old.png"])
        {
            Download(name);
        }
        Until(3);
        Start();
        _pictures.RequiresCachedAssetCleanup();
        _pictures.RequiresCachedAssetCleanup();
        Download("apps/star.png", "apps/{0}");
        Assert.True(File.Exists(Kept("apps/ship.png")));
        // An address without a folder names none to clean.
        Download("apps/star.png", "x");
        Assert.True(File.Exists(Kept("apps/ship.png")));
        Download("apps/star.png", "apps/{0}");
        Assert.Equal((false, true, true), (File.Exists(Kept("apps/ship.png")), File.Exists(Kept("apps/star.png")), File.Exists(Kept("old.png"))));
        Assert.Equal("mine", UserFiles.ReadText("apps/saves"));
    }

    [Fact]
    public void Of_a_mask_only_counts_how_dense_it_is()
    {
        var picture = new Texture(1, 1) { Pixels = { [0] = new Color32(0, 0, 0, 40) } };
        foreach (var (name, red) in (ReadOnlySpan<(string, int)>)[("Star MASK.png", 255), ("Star.png", 0)])
        {
            Directory.CreateDirectory(UserFiles.PathOf("MediaCache"));
            File.WriteAllBytes(Kept(name), PictureFile.ToPng(picture));
            var pixel = _pictures.LoadTexture(Kept(name)).Pixels[0];
            Assert.Equal((red, 40), (pixel.R, pixel.A));
        }
        Assert.Equal(0, _pictures.LoadTexture(Kept("none.png")).Width);
    }

    [Theory]
    [InlineData("img/x.png?big", "img/x.png")]
    [InlineData("/img/a%20b.png", "img/a%20b.png")]
    [InlineData("%2e%2e/%2E%2E/saves", "saves")]
    [InlineData("..%2f..%2fsaves", "..%2f..%2fsaves")]
    [InlineData("a%5c..%5cb", "a%5c..%5cb")]
    [InlineData("nul", null)]
    [InlineData("img//x.png", null)]
    [InlineData("img/", null)]
    [InlineData("", null)]
    public void Each_address_has_its_copy_in_the_folder_or_none(string address, string name)
        => Assert.Equal(name is null ? null : Kept(name), CachedDownloadRequest.ToLocalUri(new("MediaCache"), new Uri("https://houndsquad.example/" + address))?.LocalPath);

    private static byte[] HalfOf(byte[] file) => file[..(file.Length / 2)];

    // Of one with large plain parts half the file would be nearly the whole picture.
    private static Texture PaintColourful()
    {
        var picture = new Texture(64, 64);
        var random = new Random(1);
        foreach (ref var pixel in picture.Pixels.AsSpan())
        {
            pixel = new Color32((byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256), byte.MaxValue);
        }
        return picture;
    }

    private static string Kept(string name) => UserFiles.PathOf("MediaCache/" + name);

    private string At(string name) => _server.Address + name;

    // The next run of the game.
    private void Start()
    {
        _told.Clear();
        _pictures = new ContentProvider();
        _pictures.DownloadCompleted += _ => _told.Add("completed");
        _pictures.DownloadFailed += _ => _told.Add("failed");
    }

    private void Download(string name, string cleans = null)
        => _pictures.Download(At(name), () => _told.Add("over"), cleans is null ? null : new ContentProvider.CleanupCacheRequestInfo(At(cleans)));

    private void Until(int count) => Until(() => _told.Count(static told => told == "over") >= count);
}
