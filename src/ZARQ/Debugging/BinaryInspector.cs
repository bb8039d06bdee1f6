using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Debugging;

/// <summary>Makes a file that the game has saved readable.</summary>
public sealed class BinaryInspector : DataAsset
{
    /// <summary>The path of the file in the user's folder.</summary>
    [Authored]
    private string m_Filename = "";

    public string Filename { get => m_Filename; set => m_Filename = value; }

    /// <summary>A line for each value, those of tables and lists below them; none for a file that isn't there or is damaged.</summary>
    public List<string> Read()
    {
        var lines = new List<string>();
        if (BinaryUtility.ReadBinary(m_Filename) is { } table)
        {
            Add(lines, table, "");
        }
        return lines;
    }

    private static void Add(List<string> lines, IDictionary table, string indent)
    {
        foreach (var entry in table.Cast<DictionaryEntry>().OrderBy(static entry => entry.Key.ToString(), StringComparer.Ordinal))
        {
            Add(lines, entry.Key.ToString(), entry.Value, indent);
        }
    }

    private static void Add(List<string> lines, string name, object value, string indent)
    {
        if (value is IDictionary table)
        {
            lines.Add($"{indent}{name}:");
            Add(lines, table, indent + "    ");
        }
        else if (value is IList list)
        {
            lines.Add($"{indent}{name}: {list.Count}");
            for (var i = 0; i < list.Count; i++)
            {
                Add(lines, $"[{i}]", list[i], indent + "    ");
            }
        }
        else
        {
            lines.Add(FormattableString.Invariant($"{indent}{name}: {value ?? "null"}"));
        }
    }
}
