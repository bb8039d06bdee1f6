using System;
using System.Collections;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Engine.Content;
using Roded.Json;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ContentTool;

/// <summary>
/// Makes the states in which things wait for the lessons. content/Recipes/Towns/Spirehold.json names the things of that location by
/// their "id", each with what it would have saved itself.
/// </summary>
internal static class TownMaker
{
    private const string Recipes = "Recipes/Towns";
    private const string Ending = ".bytes";

    /// <returns>How many had to be made.</returns>
    public static int Make(string content, bool isForced)
    {
        var made = 0;
        foreach (var location in Enum.GetValues<Location>())
        {
            var recipe = Path.Combine(content, Recipes, location + ".json");
            var file = Path.Combine(content, SandboxSaveService.PreparedFileOf(location) + Ending);
            if (!File.Exists(recipe))
            {
                if (File.Exists(file))
                {
                    Maker.Clear(file);
                }
                continue;
            }
            var text = File.ReadAllText(recipe);
            var print = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
            if (!isForced && Maker.IsMade(file, print))
            {
                continue;
            }
            if (text.HashtableFromJson() is not { Count: > 0 } town)
            {
                throw new ContentException($"{Recipes}/{location}.json", null, null, "it can't be read, or names nothing");
            }
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            Maker.Make(file, print, path => File.WriteAllBytes(path, BinaryUtility.WriteInternalBinary(AsSaved(town))));
            made++;
        }
        return made;
    }

    // Things save whole numbers and short fractions; JSON knows only long ones.
    private static Hashtable AsSaved(Hashtable table)
    {
        foreach (var key in table.Keys.Cast<object>().ToArray())
        {
            table[key] = table[key] switch
            {
                Hashtable inner => AsSaved(inner),
                double number when number == (int)number => (int)number,
                double number => (float)number,
                var other => other,
            };
        }
        return table;
    }
}
