using System;
using System.IO;
using System.Threading.Tasks;

namespace Engine.Device;

/// <summary>
/// Files in the user's data folder. A write goes beside the old file and then takes its place, so that whatever
/// happens one of the two is whole; a failed one is reported and changes nothing.
/// </summary>
public static class UserFiles
{
    private const string BesideEnding = ".new";
    private const string LockFile = "lock";

    // What the systems call a file that somebody else holds: Linux, macOS, Windows.
    private static readonly int[] s_isHeld = [11, 35, unchecked((int)0x80070020)];

    private static FileStream? s_lock;

    // The last of what is written while the game goes on; each waits for the one before.
    private static Task s_later = Task.CompletedTask;

    /// <summary>Nothing can be written. Known and told at the start, so that not every save has to say it again.</summary>
    public static bool IsReadOnly { get; private set; }

    /// <summary>Called before each step that touches the disk; whoever throws there stops the work, as a lost disk does.</summary>
    public static Action<string>? BeforeStep { get; set; }

    /// <summary>The full path of a file below the user's folder; one that leads out of it throws.</summary>
    public static string PathOf(string relative)
    {
        // As it was typed, it may end with a slash already.
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(App.Options.UserFolder)) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(Path.Combine(root, relative));
        return path.StartsWith(root, StringComparison.Ordinal)
            ? path
            : throw new UnauthorizedAccessException($"\"{relative}\" lies outside the user's folder.");
    }

    public static bool Exists(string relative)
    {
        Finish();
        return File.Exists(PathOf(relative));
    }

    /// <summary>It is there, but something keeps the game from reading it: written over, it would be lost.</summary>
    public static bool IsHeld(string relative) => Exists(relative) && Read(relative) is null;

    /// <summary>False when it could not be written; the old file is whole then.</summary>
    public static bool Write(string relative, ReadOnlySpan<byte> bytes)
    {
        Finish();
        return WriteNow(relative, bytes);
    }

    /// <summary>
    /// Writes a file while the game goes on, since a slow disk would hold it up. Whoever reads or writes here before that is done
    /// waits for it. What the file held so far can be kept beside it, unless nothing has changed.
    /// </summary>
    public static Task<bool> WriteLater(string relative, byte[] bytes, string? before = null) => WriteLater(() =>
    {
        if (before is null || ReadNow(relative) is not { } old)
        {
            return WriteNow(relative, bytes);
        }
        return old.AsSpan().SequenceEqual(bytes) || (WriteNow(before, old) && WriteNow(relative, bytes));
    });

    /// <summary>The same for one content in several files, which is made then as well, on another thread. The first that fails is the last.</summary>
    public static Task<bool> WriteLater(Func<byte[]> make, params string[] files)
        => WriteLater(() => make() is var bytes && Array.TrueForAll(files, file => WriteNow(file, bytes)));

    /// <summary>Deletes files in the same way.</summary>
    public static Task<bool> DeleteLater(params string[] files) => WriteLater(() => Array.TrueForAll(files, DeleteNow));

    private static Task<bool> WriteLater(Func<bool> write)
    {
        var writing = s_later.ContinueWith(_ => write(), TaskScheduler.Default);
        s_later = writing;
        if (App.Options.HasFixedClock)
        {
            // There no time passes while the disk works.
            Finish();
        }
        return writing;
    }

    /// <summary>The disk is still busy with what <see cref="WriteLater"/> was given: whoever reads or writes now waits.</summary>
    public static bool IsWriting => !s_later.IsCompleted;

    /// <summary>Waits for what <see cref="WriteLater"/> has to do, well or not.</summary>
    public static void Finish() => Task.WaitAny(s_later);

    private static bool WriteNow(string relative, ReadOnlySpan<byte> bytes)
    {
        var path = PathOf(relative);
        try
        {
            Step("folder");
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            Replace(path, bytes);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            if (!IsReadOnly)
            {
                EngineLog.Error($"{relative} could not be written: {exception.Message}");
            }
            return false;
        }
    }

    /// <summary>Writes a file anywhere in the same way, and throws when that fails. Its folder must be there.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> bytes)
    {
        var beside = path + BesideEnding;
        try
        {
            Step("create");
            using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None))
            {
                Step("write");
                file.Write(bytes);
                Step("flush");
                // Otherwise the new name could reach the disk before what belongs under it.
                file.Flush(flushToDisk: true);
            }
            Step("replace");
            File.Move(beside, path, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            TryDelete(beside);
            throw;
        }
    }

    public static bool WriteText(string relative, string text) => Write(relative, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>Null when there is no such file or it can't be read.</summary>
    public static byte[]? Read(string relative)
    {
        Finish();
        return ReadNow(relative);
    }

    private static byte[]? ReadNow(string relative)
    {
        try
        {
            var path = PathOf(relative);
            return File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"{relative} could not be read: {exception.Message}");
            return null;
        }
    }

    public static string? ReadText(string relative) => Read(relative) is { } bytes ? System.Text.Encoding.UTF8.GetString(bytes) : null;

    public static bool Delete(string relative)
    {
        Finish();
        return DeleteNow(relative);
    }

    private static bool DeleteNow(string relative)
    {
        Step("delete");
        return TryDelete(PathOf(relative));
    }

    /// <summary>Two games that save into one folder would undo each other's work, so the second one throws. A killed game holds nothing.</summary>
    internal static void Claim()
    {
        Release();
        IsReadOnly = false;
        try
        {
            Directory.CreateDirectory(App.Options.UserFolder);
            s_lock = new FileStream(PathOf(LockFile), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException exception) when (Array.IndexOf(s_isHeld, exception.HResult) >= 0)
        {
            throw new DeviceException($"The game is already running with the saves in {App.Options.UserFolder}.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            IsReadOnly = true;
            EngineLog.Error($"Nothing will be saved: {exception.Message}");
        }
    }

    internal static void Release()
    {
        Finish();
        s_lock?.Dispose();
        s_lock = null;
    }

    private static void Step(string step) => BeforeStep?.Invoke(step);

    private static bool TryDelete(string path)
    {
        try
        {
            File.Delete(path);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
