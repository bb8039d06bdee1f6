using System;
using System.Collections;
using System.Text;
using System.Threading.Tasks;
using Engine;
using Engine.Assets;
using Engine.Device;

namespace ZARQ.Utilities;

/// <summary>
/// Reads and writes tables as files of the user: texts, numbers and lists of them, switches, values of enumerations and
/// more tables. The version before the last is kept, so that a damaged file costs only the newest changes.
/// </summary>
public static class BinaryUtility
{
    private const string DamagedEnding = ".damaged";
    private const string SumKey = ":Sum";

    private static readonly byte[] s_sumMark = ":Sum over the file "u8.ToArray();

    /// <summary>
    /// By its path in the user's folder. Null when there is no such file, or nothing in it. When it is damaged, or another file
    /// has taken its place, the version before it is used.
    /// </summary>
    public static Hashtable ReadBinary(string filePath)
    {
        var bytes = UserFiles.Read(filePath);
        if (bytes is null && UserFiles.Exists(filePath))
        {
            return null;
        }
        if (TryDecode(bytes, filePath, out var fault) is { } table)
        {
            return table;
        }
        var before = UserFiles.Read(filePath + UserFiles.BeforeEnding);
        if ((bytes ?? before) is null)
        {
            return null;
        }
        var older = TryDecode(before, filePath, out _);
        EngineLog.Warning($"{filePath} is damaged, and {(older is null ? "there is no version before it" : "the version before it is used")}: {fault}");
        if (bytes is not null)
        {
            // Keeps the damaged file for a later examination.
            UserFiles.WriteLater(filePath + DamagedEnding, bytes);
        }
        // The next version must not put the damaged one in the place of the good one.
        _ = older is null ? UserFiles.DeleteLater(filePath) : UserFiles.WriteLater(filePath, before);
        return older;
    }

    /// <summary>The same for a file that ships with the game.</summary>
    public static Hashtable ReadInternalBinary(string resourcePath)
    {
        if (Resources.Load<TextAsset>(resourcePath) is not { Bytes.Length: > 0 } text)
        {
            return null;
        }
        var table = TryDecode(text.Bytes, resourcePath, out var fault);
        if (table is null)
        {
            EngineLog.Error($"{resourcePath} is damaged: {fault}");
        }
        return table;
    }

    /// <summary>A table as such a file, for the tool that makes it.</summary>
    public static byte[] WriteInternalBinary(Hashtable table) => TableWriter.Write(table);

    /// <summary>
    /// Writes a table in the background; a call that reads the file waits until it is written. The result is false if the disk
    /// has failed.
    /// </summary>
    public static Task<bool> WriteBinary(string filePath, Hashtable table)
    {
        var bytes = TableWriter.Write(new Hashtable(table) { [SumKey] = Encoding.UTF8.GetString(s_sumMark) + Checksum.Blank });
        return UserFiles.WriteLater(filePath, Checksum.Seal(bytes, s_sumMark, filePath), before: filePath + UserFiles.BeforeEnding);
    }

    public static Task<bool> DeleteBinary(string filePath) => UserFiles.DeleteLater(filePath, filePath + UserFiles.BeforeEnding);

    // Damaged data can raise any exception; the file just counts as damaged.
    private static Hashtable TryDecode(byte[] bytes, string name, out string fault)
    {
        fault = bytes switch
        {
            null => "it is missing",
            [] => "it is empty",
            _ => Checksum.IsWhole(bytes, s_sumMark, name) == false ? "its sum is wrong" : null,
        };
        if (fault is not null)
        {
            return null;
        }
        try
        {
            var table = TableReader.Read(bytes, name);
            table.Remove(SumKey);
            return table;
        }
        catch (Exception exception)
        {
            fault = exception.Message;
            return null;
        }
    }
}
