using System.IO;
using BenchmarkDotNet.Attributes;
using Engine;

namespace Benchmarks;

/// <summary>Measures the running engine, which has a folder of its own for content and saves.</summary>
public abstract class EngineBenchmark
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("benchmark-").FullName;

    [GlobalCleanup]
    public void End()
    {
        App.End();
        Directory.Delete(Folder, recursive: true);
    }
}
