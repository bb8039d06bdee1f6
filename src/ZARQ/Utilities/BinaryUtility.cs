using System;
using System.Collections;
using System.IO;
using System.Runtime.Serialization;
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
    private const string BeforeEnding = ".before";
    private const string DamagedEnding = ".damaged";

    /// <summary>
    /// By its path in the user's folder. Null when there is no such file, or nothing in it. What can be read may still be
    /// the wrong table: whoever knows says why, and the version before it is used.
    /// </summary>
    public static Hashtable ReadBinary(string filePath, Func<Hashtable, string> findFault = null)
    {
        if (UserFiles.Read(filePath) is not { Length: > 0 } bytes)
        {
            return null;
        }
        if (TryDecode(bytes, filePath, findFault) is { } table)
        {
            return table;
        }
        // Kept for whoever looks into it.
        UserFiles.Write(filePath + DamagedEnding, bytes);
        if (UserFiles.Read(filePath + BeforeEnding) is not { Length: > 0 } before || TryDecode(before, filePath + BeforeEnding, findFault) is not { } older)
        {
            UserFiles.Delete(filePath);
            return null;
        }
        EngineLog.Warning($"The version before is used of {filePath}.");
        // In one step: without any file there would be no version before it either.
        UserFiles.Write(filePath, before);
        return older;
    }

    /// <summary>The same for a file that ships with the game.</summary>
    public static Hashtable ReadInternalBinary(string resourcePath)
        => Resources.Load<TextAsset>(resourcePath) is { Bytes.Length: > 0 } text ? TryDecode(text.Bytes, resourcePath) : null;

    /// <summary>Goes on in the background; whoever reads it meanwhile waits. False when the disk did not take it.</summary>
    public static Task<bool> WriteBinary(string filePath, Hashtable table) => UserFiles.WriteLater(filePath, TableWriter.Write(table), before: filePath + BeforeEnding);

    public static Task<bool> DeleteBinary(string filePath) => UserFiles.DeleteLater(filePath, filePath + BeforeEnding);

    private static Hashtable TryDecode(byte[] bytes, string name, Func<Hashtable, string> findFault = null)
    {
        try
        {
            var table = TableReader.Read(bytes, name);
            if (findFault?.Invoke(table) is not { } fault)
            {
                return table;
            }
            EngineLog.Error($"{name} is not used: {fault}");
            return null;
        }
        catch (Exception exception) when (exception is InvalidDataException or SerializationException or FormatException or EndOfStreamException or NotSupportedException or InvalidCastException)
        {
            EngineLog.Error($"{name} is damaged: {exception.Message}");
            return null;
        }
    }
}
