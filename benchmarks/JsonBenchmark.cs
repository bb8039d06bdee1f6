using System.Text;
using System.Text.Json;
using BenchmarkDotNet.Attributes;
using Roded.Json;

namespace Benchmarks;

/// <summary>
/// A configuration of a megabyte, read and written by the framework's own JSON and by the platform's, which makes no objects
/// of what it reads.
/// </summary>
[SimpleJob(warmupCount: 5, iterationCount: 15)]
[MemoryDiagnoser]
public class JsonBenchmark
{
    private string _text = "";
    private object _ours = null!;

    [GlobalSetup]
    public void Start()
    {
        var text = new StringBuilder("{");
        for (var i = 0; text.Length < 1_000_000; i++)
        {
            text.Append(i > 0 ? "," : "").Append($"\"Entry{i}\": {{ \"Name\": \"Pup number {i}\", \"IsOn\": true, \"Weights\": [{i}, {i * 0.25}, -3], \"Next\": null }}");
        }
        _text = text.Append('}').ToString();
        _ours = RodedJson.JSONDecode(_text);
    }

    [Benchmark]
    public object ReadOurs() => RodedJson.JSONDecode(_text);

    [Benchmark]
    public object ReadTheirs()
    {
        using var document = JsonDocument.Parse(_text);
        return document.RootElement.ValueKind;
    }

    [Benchmark]
    public string WriteOurs() => RodedJson.JSONEncode(_ours);

    [Benchmark]
    public string WriteTheirs() => JsonSerializer.Serialize(_ours);
}
