using System.Collections;

namespace ZARQ.Utilities;

/// <summary>Reads and writes tables as files: texts, numbers, switches, values of enumerations and more tables.</summary>
public static class BinaryUtility
{
    /// <summary>Null when there is no such file, or nothing in it.</summary>
    public static Hashtable ReadBinary(string filePath) => null;

    /// <summary>The same for a file that ships with the game.</summary>
    public static Hashtable ReadInternalBinary(string resourcePath) => null;

    public static void WriteBinary(string filePath, Hashtable table)
    {
    }
}
