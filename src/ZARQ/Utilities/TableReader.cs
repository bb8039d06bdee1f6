using System;
using System.Collections;
using System.Collections.Generic;
using System.Formats.Nrbf;
using System.IO;
using System.Linq;
using Engine;
using Engine.Content;

namespace ZARQ.Utilities;

/// <summary>
/// Reads files of <see cref="TableWriter"/>, and others of the same format. For safety it only creates tables, texts,
/// numbers and enumeration values.
/// </summary>
internal sealed class TableReader
{
    // The game's own tables are two deep. One that holds itself would never end.
    private const int MostLevels = 16;

    // Of all tables together; an area has some thousand. A file can claim many in a few bytes, or refer to one table again and again.
    private const int MostEntries = 1 << 16;

    // Stands for types of other versions of the game.
    private static readonly object s_unknown = new();

    private readonly string _name;
    private int _entriesLeft = MostEntries;

    private TableReader(string name) => _name = name;

    /// <summary>Values of kinds that this version doesn't know are left out; the file's name is for the log.</summary>
    public static Hashtable Read(byte[] bytes, string name)
    {
        using var stream = new MemoryStream(bytes);
        return NrbfDecoder.Decode(stream) is ClassRecord record && new TableReader(name).ToValue(record, MostLevels) is Hashtable table
            ? table
            : throw new InvalidDataException("the file holds no table");
    }

    private object ToValue(SerializationRecord record, int levels) => record switch
    {
        null => null,
        PrimitiveTypeRecord primitive => primitive.Value,
        ClassRecord table when table.TypeNameMatches(typeof(Hashtable)) => ToTable(table, levels - 1),
        ClassRecord list when list.TypeNameMatches(typeof(List<float>)) => ToList(list),
        ClassRecord member when member.HasMember("value__") => ToEnum(member),
        _ => s_unknown,
    };

    private Hashtable ToTable(ClassRecord record, int levels)
    {
        if (levels < 0)
        {
            throw new InvalidDataException("its tables hold each other");
        }
        object[] keys = ReadArray(record, "Keys", levels), values = ReadArray(record, "Values", levels);
        if (keys.Length != values.Length)
        {
            throw new InvalidDataException("a table has not as many values as keys");
        }
        var table = new Hashtable(keys.Length);
        for (var i = 0; i < keys.Length; i++)
        {
            var key = keys[i] ?? throw new InvalidDataException("a table has an empty key");
            if (values[i] == s_unknown)
            {
                EngineLog.Warning($"{_name}: this version doesn't know what \"{key}\" holds, and does without it.");
            }
            else
            {
                table[key] = values[i];
            }
        }
        return table;
    }

    private object[] ReadArray(ClassRecord record, string member, int levels)
        => record.GetArrayRecord(member) is SZArrayRecord<SerializationRecord> array ? [.. Take(array).Select(item => ToValue(item, levels))] : throw new InvalidDataException($"a table has no {member}");

    private List<float> ToList(ClassRecord record)
        => record.GetArrayRecord("_items") is SZArrayRecord<float> items ? [.. Take(items).Take(record.GetInt32("_size"))] : throw new InvalidDataException("a list has no items");

    private T[] Take<T>(SZArrayRecord<T> array)
        => (_entriesLeft -= array.Length) >= 0 ? array.GetArray() : throw new InvalidDataException("it claims more than any area has");

    // An enumeration that the game no longer has reads as its number.
    private static object ToEnum(ClassRecord record)
    {
        var number = record.GetInt32("value__");
        return TypeNames.Find(record.TypeName.FullName) is { IsEnum: true } known ? Enum.ToObject(known, number) : number;
    }
}
