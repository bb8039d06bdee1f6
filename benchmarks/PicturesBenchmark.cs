/*
 * Times how long a content provider takes to be asked for 1000 pictures whose files already lie in
 * the media cache. The setup writes the files and keeps the matching addresses; each run asks a
 * new provider for all of them.
 */
using System.IO;
using System.Linq;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Device;
using Play;
using Roded.Downloads.Requests;
using Roded.Types;

namespace Benchmarks;

/// <summary>A thousand pictures that were fetched at earlier times are asked for at once: 10 ms at most.</summary>
public class PicturesBenchmark : EngineBenchmark
{
    private string[] _addresses = [];

    [GlobalSetup]
    public void Start()
    {
        App.Start(new AppOptions { ContentRoot = ProjectContent.Folder, UserFolder = Folder, HasWindow = false, HasFixedClock = true, Assemblies = [typeof(TypeSafeEnum).Assembly] });
        // Spread over 40 folders with 25 files each. The same name makes both the cache path and
        // the address, so the two must change together.
        var names = Enumerable.Range(0, 1000).Select(static i => $"apps/hub/{i % 40}/Picture{i}.png").ToArray();
        foreach (var path in names.Select(static name => UserFiles.PathOf($"MediaCache/{name}")))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, [1]);
        }
        _addresses = [.. names.Select(static name => $"https://houndsquad.example/{name}")];
    }

    [Benchmark]
    public int Kept()
    {
        var pictures = new ContentProvider();
        foreach (var address in _addresses)
        {
            pictures.Download(address);
        }
        return pictures.TextureCount;
    }
}
