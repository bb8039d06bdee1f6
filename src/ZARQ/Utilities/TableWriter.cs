/*
 * Turns a Hashtable into bytes in one pass, with a new writer for each call of Write. The header
 * comes first, then the libraries of the enumeration values, then the tables. WriteTable,
 * WriteArray and WriteValue call each other, so inner objects stand in the middle of their owner.
 * All levels share the object numbers and the known types and texts, which lets later objects
 * refer to earlier ones.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Text;

namespace ZARQ.Utilities;

/// <summary>Writes a table in the .NET remoting binary format (MS-NRBF), as the runtime's own hash table.</summary>
internal sealed class TableWriter
{
    // Numbers of the format.
    private const byte HeaderRecord = 0, ClassWithIdRecord = 1, SystemClassRecord = 4, ClassRecord = 5, StringRecord = 6, PrimitiveRecord = 8,
        ReferenceRecord = 9, NullRecord = 10, EndRecord = 11, LibraryRecord = 12, PrimitiveArrayRecord = 15, ObjectArrayRecord = 16;

    private const byte BooleanType = 1, CharType = 3, Int32Type = 8, SingleType = 11, DoubleType = 6, Int64Type = 9;
    private const byte PrimitiveMember = 0, SystemClassMember = 3, ObjectArrayMember = 5, PrimitiveArrayMember = 7;

    /// <summary>
    /// WriteTable must write the values in just this order, since they carry no names of their own.
    /// </summary>
    private static readonly string[] s_tableMembers = ["LoadFactor", "Version", "Comparer", "HashCodeProvider", "HashSize", "Keys", "Values"];

    private readonly MemoryStream _stream = new();
    private readonly BinaryWriter _out;
    private readonly Dictionary<string, int> _knownTypes = [];
    private readonly Dictionary<string, int> _knownTexts = [];
    /// <summary>
    /// From an assembly's name to its number: 2147483647 for the first, 2147483646 for the second.
    /// </summary>
    private readonly Dictionary<string, int> _libraries = [];
    private int _lastId;

    private TableWriter() => _out = new BinaryWriter(_stream, Encoding.UTF8);

    public static byte[] Write(Hashtable table)
    {
        var writer = new TableWriter();
        writer._out.Write(HeaderRecord);
        // The first 1 names the root object. It fits because WriteTable takes the first number for
        // the outer table; an object numbered before it would break this.
        foreach (var value in (int[])[1, -1, 1, 0])
        {
            writer._out.Write(value);
        }
        writer.WriteLibraries(table);
        writer.WriteTable(table);
        writer._out.Write(EndRecord);
        return writer._stream.ToArray();
    }

    // Readers know where a value's type comes from only when it stands before everything else.
    private void WriteLibraries(Hashtable table)
    {
        // Inner tables are searched to any depth before an object is written, so a table must not
        // hold itself.
        foreach (var value in table.Values)
        {
            if (value is Hashtable inner)
            {
                WriteLibraries(inner);
            }
            else if (value is Enum && NameOf(value.GetType().Assembly) is var name && !_libraries.ContainsKey(name))
            {
                // Numbered from the other end, since the objects count from 1.
                _libraries[name] = int.MaxValue - _libraries.Count;
                _out.Write(LibraryRecord);
                _out.Write(_libraries[name]);
                _out.Write(name);
            }
        }
    }

    private static string NameOf(Assembly assembly) => assembly.GetName().Name!;

    private void WriteTable(Hashtable table)
    {
        const string type = "System.Collections.Hashtable";
        if (!BeginKnown(type, out var id))
        {
            _out.Write(SystemClassRecord);
            WriteClass(id, type, s_tableMembers);
            // One kind for each of the seven members, then the details in the same order: a type
            // for the numbers, a name for the two interfaces, nothing for the arrays.
            _out.Write([PrimitiveMember, PrimitiveMember, SystemClassMember, SystemClassMember, PrimitiveMember, ObjectArrayMember, ObjectArrayMember, SingleType, Int32Type]);
            _out.Write("System.Collections.IComparer");
            _out.Write("System.Collections.IHashCodeProvider");
            _out.Write(Int32Type);
        }
        // How full it may get before it grows: the usual share.
        _out.Write(0.72f);
        _out.Write(table.Count);
        _out.Write(NullRecord);
        _out.Write(NullRecord);
        // At least 3 and more than twice the count, which stays below the share above: 5 entries
        // give 11 places, 0 give 3.
        _out.Write(Math.Max(3, table.Count * 2 + 1));
        // Sorted, so that the same table always gives the same file.
        var keys = table.Keys.Cast<object>().OrderBy(static key => key.ToString(), StringComparer.Ordinal).ToList();
        WriteArray(keys);
        // Looked up in the order of the sorted keys, because a reader pairs keys and values by
        // their index alone.
        WriteArray([.. keys.Select(key => table[key])]);
    }

    private void WriteArray(List<object> values)
    {
        _out.Write(ObjectArrayRecord);
        _out.Write(++_lastId);
        _out.Write(values.Count);
        values.ForEach(WriteValue);
    }

    private void WriteValue(object value)
    {
        switch (value)
        {
            case null:
                _out.Write(NullRecord);
                break;
            case Hashtable table:
                WriteTable(table);
                break;
            case string text:
                WriteText(text);
                break;
            case List<float> numbers:
                WriteList(numbers);
                break;
            case Enum member:
                WriteEnum(member);
                break;
            case bool flag:
                WritePrimitive(BooleanType, () => _out.Write(flag));
                break;
            case char letter:
                WritePrimitive(CharType, () => _out.Write(letter));
                break;
            case int number:
                WritePrimitive(Int32Type, () => _out.Write(number));
                break;
            case long number:
                WritePrimitive(Int64Type, () => _out.Write(number));
                break;
            case float number:
                WritePrimitive(SingleType, () => _out.Write(number));
                break;
            case double number:
                WritePrimitive(DoubleType, () => _out.Write(number));
                break;
            default:
                throw new NotSupportedException($"A {value.GetType()} can't be saved.");
        }
    }

    private void WritePrimitive(byte type, Action write)
    {
        // The record and type bytes must come first; the value waits in the delegate so that it
        // lands behind them.
        _out.Write(PrimitiveRecord);
        _out.Write(type);
        write();
    }

    private void WriteText(string text)
    {
        // Equal texts are stored once, whether keys or values: a second "a" becomes a reference to
        // the number of the first.
        if (_knownTexts.TryGetValue(text, out var id))
        {
            _out.Write(ReferenceRecord);
            _out.Write(id);
            return;
        }
        _knownTexts[text] = ++_lastId;
        _out.Write(StringRecord);
        _out.Write(_lastId);
        _out.Write(text);
    }

    private void WriteList(List<float> numbers)
    {
        const string type = "System.Collections.Generic.List`1[[System.Single, mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089]]";
        if (!BeginKnown(type, out var id))
        {
            _out.Write(SystemClassRecord);
            WriteClass(id, type, "_items", "_size", "_version");
            _out.Write([PrimitiveArrayMember, PrimitiveMember, PrimitiveMember, SingleType, Int32Type, Int32Type]);
        }
        _out.Write(PrimitiveArrayRecord);
        _out.Write(++_lastId);
        _out.Write(numbers.Count);
        _out.Write(SingleType);
        numbers.ForEach(_out.Write);
        // The array has no spare places, so _size equals its length; TableReader cuts the items at
        // this number.
        _out.Write(numbers.Count);
        _out.Write(0);
    }

    // A type is described where it first comes up.
    private bool BeginKnown(string type, out int id)
    {
        // Each object takes a new number, even when its type is known. If a table holds an inner
        // one under "a", the outer is 1, its keys 2, the text 3, its values 4 and the inner table
        // 5. That one begins with 1, 5, 1: the record, its own number and that of the first table.
        id = ++_lastId;
        if (!_knownTypes.TryGetValue(type, out var first))
        {
            _knownTypes[type] = id;
            // The caller now has to write the description with this id; after true, only the
            // member values.
            return false;
        }
        _out.Write(ClassWithIdRecord);
        _out.Write(id);
        _out.Write(first);
        return true;
    }

    private void WriteEnum(Enum member)
    {
        var type = member.GetType();
        if (!BeginKnown(type.FullName!, out var id))
        {
            _out.Write(ClassRecord);
            WriteClass(id, type.FullName, "value__");
            _out.Write([PrimitiveMember, Int32Type]);
            // The description ends with the library's number, which WriteLibraries must have given
            // out before.
            _out.Write(_libraries[NameOf(type.Assembly)]);
        }
        // Stored as Int32 whatever type the enumeration is based on; a value outside that range
        // throws an OverflowException.
        _out.Write(Convert.ToInt32(member, System.Globalization.CultureInfo.InvariantCulture));
    }

    private void WriteClass(int id, string name, params string[] members)
    {
        _out.Write(id);
        _out.Write(name);
        _out.Write(members.Length);
        foreach (var member in members)
        {
            _out.Write(member);
        }
    }
}
