/*
 * Supplies the job under which a benchmark class with this attribute runs: cold start, no warm-up,
 * one iteration in each launch. Generator and executor are the usual ones; only the build step
 * differs. There Builder lets the usual build finish, runs two of the project's tools and lays the
 * game's libraries over the output, from which the executor then starts.
 */
using System;
using System.Diagnostics;
using System.IO;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Engines;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Loggers;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains;
using BenchmarkDotNet.Toolchains.CsProj;
using BenchmarkDotNet.Toolchains.Results;
using Play;

namespace Benchmarks;

/// <summary>Measures one run in each of several fresh processes, with the code that ./play starts: compiled beforehand.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AsInPlayAttribute(int launches) : Attribute, IConfigSource
{
    private static readonly IToolchain s_usual = CsProjCoreToolchain.NetCoreApp10_0;

    /// <summary>
    /// The runtime reads these settings as hexadecimal: 0x63 is 99 percent, 0xA is 10 ms.
    /// </summary>
    public IConfig Config { get; } = ManualConfig.CreateEmpty().AddJob(Job.Default
        .WithStrategy(RunStrategy.ColdStart).WithLaunchCount(launches).WithWarmupCount(0).WithIterationCount(1)
        // In play nobody clears everything away first; what comes next would pay for it.
        .WithGcForce(false)
        .WithToolchain(new Toolchain("AsInPlay", s_usual.Generator, new Builder(), s_usual.Executor))
        // As the game's project and ./play say it.
        .WithEnvironmentVariables(
            new("DOTNET_TC_QuickJitForLoops", "0"), new("DOTNET_TC_CallCountingDelayMs", "0xA"), new("DOTNET_TieredPGO", "0"), new("DOTNET_ThreadPool_UnfairSemaphoreSpinLimit", "0"),
            new("DOTNET_GCGen0MaxBudget", "0x100000"), new("DOTNET_GCGen1MaxBudget", "0x40000"), new("DOTNET_GCRegionSize", "0x80000"),
            new("DOTNET_GCHighMemPercent", "0x63")));

    private sealed class Builder : IBuilder
    {
        public BuildResult Build(GenerateResult generated, BuildPartition partition, ILogger logger)
        {
            var result = s_usual.Builder.Build(generated, partition, logger);
            if (!result.IsBuildSuccess)
            {
                return result;
            }
            // The content folder's parent, below which both tools/ and artifacts/game lie.
            var project = Path.GetDirectoryName(ProjectContent.Folder)!;
            // A town without its models would be no measure.
            foreach (var (tool, what) in new[] { ("compile", ""), ("content", "build") })
            {
                using var making = Process.Start(Path.Combine(project, "tools", tool), what);
                making.WaitForExit();
                // A failed tool fails the whole build, so that nothing is measured with libraries
                // or models left from before.
                if (making.ExitCode != 0)
                {
                    return BuildResult.Failure(generated, $"tools/{tool} failed.");
                }
            }
            foreach (var code in Directory.EnumerateFiles(Path.Combine(project, "artifacts", "game"), "*.dll"))
            {
                // Comes after both builds. Without overwrite the copy would throw at the first
                // library that the usual build has put there too.
                File.Copy(code, Path.Combine(generated.ArtifactsPaths.BinariesDirectoryPath, Path.GetFileName(code)), overwrite: true);
            }
            return result;
        }
    }
}
