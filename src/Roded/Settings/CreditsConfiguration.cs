using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Settings;

/// <summary>The names of those who have made the game.</summary>
public sealed class CreditsConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "Credits";

    public override string Key => ConfigFilename;

    /// <summary>Headings and names, a line for each.</summary>
    public string Content { get; private set; } = "";

    public static void Parse(StringBuilder stringBuilder, List<CreditsNode> nodes)
    {
        ArgumentNullException.ThrowIfNull(stringBuilder);
        ArgumentNullException.ThrowIfNull(nodes);
        foreach (var node in nodes)
        {
            if (node is null)
            {
                continue;
            }
            if (!string.IsNullOrEmpty(node.Name))
            {
                stringBuilder.Append(node.Name).Append('\n');
                if (node.Children is { Count: > 0 })
                {
                    stringBuilder.Append('\n');
                }
            }
            foreach (var entry in node.Entries ?? [])
            {
                stringBuilder.Append(entry).Append('\n');
            }
            if (node.Children is { } children)
            {
                Parse(stringBuilder, children);
            }
            stringBuilder.Append('\n');
        }
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (Alive(file) && file.Values?[Key] is ArrayList credits)
        {
            var text = new StringBuilder();
            Parse(text, ReadNodes(credits));
            Content = text.ToString();
        }
    }

    private static List<CreditsNode> ReadNodes(ArrayList nodes) => [.. nodes.OfType<Hashtable>().Select(static node => new CreditsNode
    {
        Name = node.GetValue(nameof(CreditsNode.Name), ""),
        Children = ReadNodes(node[nameof(CreditsNode.Children)] as ArrayList ?? []),
        Entries = [.. (node[nameof(CreditsNode.Entries)] as ArrayList ?? []).OfType<string>()],
    })];

    public sealed class CreditsNode
    {
        public string Name = "";
        public List<CreditsNode> Children = [];
        public List<string> Entries = [];
    }
}
