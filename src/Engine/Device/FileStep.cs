using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using System.Threading.Tasks;

namespace Engine.Device;

/// <summary>
/// A group of files that change together: after a power failure either all of them have changed or none. The new files are
/// written beside the old ones, then a plan with the replacements. At the next start an unfinished plan is completed.
/// </summary>
internal sealed class FileStep
{
    private const string PlanFile = "changes";
    private const string Gone = "-";

    private static readonly byte[] s_mark = "sum "u8.ToArray();

    private readonly List<Change> _changes = [];

    /// <param name="Make">Returns the new content of the files; null to delete them.</param>
    /// <param name="Before">The file for the old content of the first one, or null.</param>
    private sealed record Change(string[] Files, Func<byte[]>? Make, string? Before, TaskCompletionSource<bool> Done);

    public bool Touches(string[] files) => _changes.Exists(change => change.Files.Intersect(files).Any());

    /// <summary>False when the disk did not take it.</summary>
    public Task<bool> Add(string[] files, Func<byte[]>? make, string? before)
    {
        var change = new Change(files, make, before, new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously));
        _changes.Add(change);
        return change.Done.Task;
    }

    /// <summary>False when the disk did not take it.</summary>
    public bool Run()
    {
        var plan = new List<string[]>();
        var isDone = false;
        try
        {
            // The disk may have stopped the last step halfway.
            Complete();
            isDone = _changes.TrueForAll(change => UserFiles.Try(change.Files[0], () => Prepare(change, plan))) && UserFiles.Try(PlanFile, () => Carry(plan));
        }
        finally
        {
            _changes.ForEach(change => change.Done.TrySetResult(isDone));
        }
        return isDone;
    }

    /// <summary>Completes a plan that was begun, as by a game that was killed.</summary>
    public static void Complete()
    {
        if (UserFiles.Disk.Exists(UserFiles.PathOf(PlanFile)))
        {
            UserFiles.Try(PlanFile, static () => Follow(Read(UserFiles.Disk.Read(UserFiles.PathOf(PlanFile)))));
        }
    }

    private static void Prepare(Change change, List<string[]> plan)
    {
        byte[]? bytes;
        try
        {
            bytes = change.Make?.Invoke();
        }
        catch (Exception exception)
        {
            // A change whose text can't be made fails alone; the others of this step are written.
            change.Done.SetException(exception);
            return;
        }
        foreach (var file in change.Files)
        {
            if (bytes is null)
            {
                if (UserFiles.Disk.Exists(UserFiles.PathOf(file)))
                {
                    plan.Add([file, Gone]);
                }
            }
            else if (UserFiles.ReadNow(file) is not { } old || !old.AsSpan().SequenceEqual(bytes))
            {
                UserFiles.MakeFolder(UserFiles.PathOf(file));
                UserFiles.WriteBeside(UserFiles.PathOf(file), bytes);
                plan.Add(change.Before is null || file != change.Files[0] ? [file] : [file, change.Before]);
            }
        }
    }

    private static void Carry(List<string[]> plan)
    {
        // A single file takes the old one's place in one step anyway.
        if (plan.Count > 1 || plan.Exists(static line => line.Length > 1) || UserFiles.Disk.Exists(UserFiles.PathOf(PlanFile)))
        {
            UserFiles.Replace(UserFiles.PathOf(PlanFile), Write(plan));
        }
        Follow(plan);
    }

    // After a crash the whole plan is followed again: its lines may be done twice.
    private static void Follow(List<string[]> plan)
    {
        foreach (var line in plan)
        {
            var file = UserFiles.PathOf(line[0]);
            if (line.Length > 1 && line[1] == Gone)
            {
                UserFiles.Step("delete");
                UserFiles.Disk.Delete(file);
            }
            else if (UserFiles.Disk.Exists(UserFiles.Beside(file)))
            {
                if (line.Length > 1 && UserFiles.Disk.Exists(file))
                {
                    UserFiles.Step("keep");
                    UserFiles.Disk.Move(file, UserFiles.PathOf(line[1]));
                }
                UserFiles.Step("replace");
                UserFiles.Disk.Move(UserFiles.Beside(file), file);
            }
        }
        UserFiles.Step("done");
        UserFiles.Disk.Delete(UserFiles.PathOf(PlanFile));
    }

    private static byte[] Write(List<string[]> plan)
        => Checksum.Seal(Encoding.UTF8.GetBytes(string.Join('\n', plan.Select(static line => string.Join('\t', line)).Prepend(Encoding.UTF8.GetString(s_mark) + Checksum.Blank))), s_mark);

    private static List<string[]> Read(byte[] bytes)
        => Checksum.IsWhole(bytes, s_mark) == true ? [.. Encoding.UTF8.GetString(bytes).Split('\n').Skip(1).Select(static line => line.Split('\t'))] : [];
}
