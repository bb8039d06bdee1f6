using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
using Roded.UI;

namespace Roded.Settings;

/// <summary>The names of those who have made the game.</summary>
public sealed class CreditsConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "Credits";

    public override string Key => ConfigFilename;

    private List<CreditsNode> _nodes = [];

    /// <summary>Headings and names, a line for each, in the player's language.</summary>
    public string Content
    {
        get
        {
            var text = new StringBuilder();
            Parse(text, _nodes);
            return text.ToString();
        }
    }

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
                stringBuilder.Append(Translate(node.Name)).Append('\n');
                if (node.Children is { Count: > 0 })
                {
                    stringBuilder.Append('\n');
                }
            }
            foreach (var entry in node.Entries ?? [])
            {
                stringBuilder.Append(Translate(entry)).Append('\n');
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
            _nodes = ReadNodes(credits);
        }
    }

    // A name is the same in all languages, and has no entry.
    private static string Translate(string text) => ZUIText.GetLocalizedText(text, text);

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
