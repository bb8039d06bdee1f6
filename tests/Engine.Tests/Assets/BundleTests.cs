/*
 * Packs loose files into a bundle, removes the loose ones and checks that the bundle alone
 * supplies them while it is open. The second test shortens a good bundle and expects Open to
 * refuse it.
 */
using System;
using System.IO;
using Engine.Assets;
using Engine.Content;

namespace Engine.Tests.Assets;

public sealed class BundleTests : EngineTest
{
    private readonly string _file = Path.GetTempFileName();

    /// <summary>
    /// Puts a number of zero bytes in front, so that a bundle that does not start at the beginning
    /// of its file can be tried. The loose files are deleted and the resources reset, or a later
    /// load could succeed without the bundle.
    /// </summary>
    private void Pack(int before, BundleProvider? provider, params string[] names)
    {
        using var stream = File.Create(_file);
        stream.Write(new byte[before]);
        Bundle.Write(stream, ContentRoot, names, provider);
        foreach (var name in names)
        {
            File.Delete(Path.Combine(ContentRoot, name));
        }
        Resources.Reset();
    }

    public override void Dispose()
    {
        base.Dispose();
        File.Delete(_file);
    }

    [Theory]
    [InlineData(typeof(PlainProvider))]
    [InlineData(typeof(BrotliProvider))]
    public void Its_assets_are_found_like_all_others_until_it_is_closed(Type provider)
    {
        Write("Pack/Hat.txt", "straw");
        Write("Pack/Shoe.txt", "wood");
        Write("Words.txt", "a list is there before the bundle comes");
        Assert.NotNull(Loading.Load<TextAsset>("Words"));
        Pack(37, (BundleProvider)Activator.CreateInstance(provider)!, "Pack/Hat.txt", "Pack/Shoe.txt");
        Assert.Null(Resources.Load<TextAsset>("Pack/Hat"));

        // The offset has to be the number of bytes that Pack wrote before the bundle.
        var bundle = Bundle.Open(_file, 37);
        Assert.Equal("wood", Resources.Load<TextAsset>("Pack/Shoe")!.Text);
        Assert.Equal("straw", Loading.Load<TextAsset>("Hat")!.Text);
        Assert.Equal(2, Resources.LoadAll<TextAsset>("Pack").Count);

        bundle.Close();
        Resources.Reset();
        Assert.Null(Resources.Load<TextAsset>("Pack/Hat"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    [InlineData(33)]
    [InlineData(60)]
    [InlineData(-1)]
    public void One_that_is_cut_off_is_refused(int length)
    {
        Write("Hat.txt", "straw");
        Pack(0, null, "Hat.txt");
        using (var stream = File.OpenWrite(_file))
        {
            // A negative value counts from the end: for a file of 200 bytes, -1 leaves 199.
            stream.SetLength(length < 0 ? stream.Length + length : length);
        }
        Assert.Throws<ContentException>(() => Bundle.Open(_file));
        Assert.Null(Resources.Load<TextAsset>("Hat"));
    }
}
