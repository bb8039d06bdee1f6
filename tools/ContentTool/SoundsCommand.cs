using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using ContentTool.Sounds;
using Engine.Content;

namespace ContentTool;

/// <summary>
/// Makes effects, loops and tunes from content/Recipes, for content/Audio. A file X.sounds.json holds many effects; a tune
/// has a file of its own.
/// </summary>
internal sealed class SoundsCommand : Command
{
    public override string Name => "sounds";

    public override string Summary => "makes the sounds whose recipes have changed; NAME... only those that begin so; --all makes them anew";

    public override int Run(string content, string[] words, TextWriter output)
    {
        var watch = Stopwatch.StartNew();
        var problems = new ConcurrentBag<string>();
        var studio = new Studio(content, words.Contains("--all"));
        var names = words.Where(static word => !word.StartsWith('-')).ToArray();
        var jobs = new List<Job>();
        foreach (var path in Directory.EnumerateFiles(studio.Recipes, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            Try(null, () => jobs.AddRange(studio.Read(path)));
        }
        Parallel.ForEach(jobs.Where(job => names.Length == 0 || names.Any(name => job.Name.StartsWith(name, StringComparison.Ordinal))), job => Try(job.Name, job.Make));
        foreach (var problem in problems.Order(StringComparer.Ordinal))
        {
            output.WriteLine(problem);
        }
        output.WriteLine($"{studio.Made} sounds made in {watch.Elapsed.TotalSeconds:0.0} s, {problems.Count} with mistakes.");
        return problems.IsEmpty ? 0 : 1;

        void Try(string? name, Action make)
        {
            try
            {
                make();
            }
            catch (Exception exception) when (exception is ContentException or FormatException or IOException)
            {
                problems.Add(exception is FormatException ? $"{name}: {exception.Message}" : exception.Message);
            }
        }
    }
}
