using System.Collections;

namespace Roded.Configurations;

/// <summary>A list with a name.</summary>
public sealed class TitledList
{
    public TitledList(string name, ArrayList entries)
    {
        Name = name ?? "";
        Entries = entries ?? [];
    }

    public TitledList(Hashtable table)
    {
        Name = table?[Keys.Name] as string ?? "";
        Entries = table?[Keys.Entries] as ArrayList;
    }

    public string Name { get; set; }

    /// <summary>Null when the document had something else in its place.</summary>
    public ArrayList Entries { get; set; }

    public static class Keys
    {
        public const string Name = "Name";
        public const string Entries = "Entries";
    }
}
