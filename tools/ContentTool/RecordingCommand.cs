using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;
using ContentTool.Sounds;
using Engine.Content;

namespace ContentTool;

/// <summary>A sound file that can be made from a recipe.</summary>
/// <param name="File">The file with the recipe.</param>
/// <param name="IsOld">Whether the sound is missing, or its recipe has changed since it was made.</param>
internal sealed record Recording(string Name, string File, bool IsOld, Action Make);

/// <summary>Makes sound files that are kept with the sources: only those that are old, unless told otherwise.</summary>
internal abstract class RecordingCommand : Command
{
    /// <summary>Lists all sounds. Mistakes in a recipe are thrown here, or when its sound is made.</summary>
    public abstract IEnumerable<Recording> Find(string content);

    public override int Run(string content, string[] words, TextWriter output)
    {
        var watch = Stopwatch.StartNew();
        var problems = new ConcurrentBag<string>();
        var missing = new ConcurrentBag<MissingProgramException>();
        var names = words.Where(static word => !word.StartsWith('-')).ToArray();
        Recording[] wanted = [];
        Try(() =>
        {
            var all = Find(content).ToArray();
            foreach (var same in all.GroupBy(static recording => recording.Name).Where(static same => same.Count() > 1))
            {
                problems.Add(ContentException.Line(same.Last().File, same.Key, null, $"{same.First().File} has one of that name, too"));
            }
            foreach (var unknown in names.Where(name => !all.Any(recording => recording.Name.StartsWith(name, StringComparison.Ordinal))))
            {
                problems.Add($"There is none whose name begins with \"{unknown}\".");
            }
            wanted = [.. all.Where(recording => (recording.IsOld || words.Contains("--all")) && (names.Length == 0 || names.Any(name => recording.Name.StartsWith(name, StringComparison.Ordinal))))];
        });
        var made = 0;
        Parallel.ForEach(wanted, recording => Try(() =>
        {
            recording.Make();
            Interlocked.Increment(ref made);
        }));
        foreach (var problem in problems.Distinct().Order(StringComparer.Ordinal))
        {
            output.WriteLine(problem);
        }
        output.WriteLine($"{made} made in {watch.Elapsed.TotalSeconds:0.0} s, {problems.Count} with mistakes."
            + string.Concat(missing.GroupBy(static lack => lack.Message).Select(static lack => $" {lack.Count()} not made: {lack.Key}")));
        return problems.IsEmpty && missing.IsEmpty ? 0 : 1;

        void Try(Action action)
        {
            try
            {
                action();
            }
            catch (MissingProgramException exception)
            {
                missing.Add(exception);
            }
            catch (Exception exception) when (exception is ContentException or IOException)
            {
                problems.Add(exception.Message);
            }
        }
    }
}
