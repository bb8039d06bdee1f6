using System;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Engines;
using BenchmarkDotNet.Jobs;

namespace Benchmarks;

/// <summary>Measures one run in each of several fresh processes, which translate code as the game does.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AsInPlayAttribute(int launches) : Attribute, IConfigSource
{
    public IConfig Config { get; } = ManualConfig.CreateEmpty().AddJob(Job.Default
        .WithStrategy(RunStrategy.ColdStart).WithLaunchCount(launches).WithWarmupCount(0).WithIterationCount(1)
        // As the game's project says it.
        .WithEnvironmentVariables(new("DOTNET_TC_QuickJitForLoops", "0"), new("DOTNET_gcServer", "1"), new("DOTNET_GCGen0MaxBudget", "0x180000")));
}
