using System.IO;
using System.Linq;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine.Numbers;
using Play;

namespace Benchmarks;

/// <summary>
/// The game's content with several times as many things, people and animals in each area of the town: copies of those that are
/// there, a few metres aside, with ids of their own.
/// </summary>
internal static partial class CrowdedContent
{
    private static readonly Vector3[] s_asides = [new(2.7f, 0, 2.1f), new(-2.3f, 0, 2.9f), new(2.4f, 0, -2.6f), new(-2.8f, 0, -2.2f)];
    private static readonly JsonDocumentOptions s_asWritten = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <returns>The folder, which whoever asks for it deletes; the project's own when nothing is to be added.</returns>
    public static string Make(int times)
    {
        if (times == 1)
        {
            return ProjectContent.Folder;
        }
        var folder = Directory.CreateTempSubdirectory("crowd-").FullName;
        ProjectContent.CopyTo(folder);
        foreach (var area in Directory.GetDirectories(Path.Combine(folder, "HarborVale")))
        {
            foreach (var thing in Directory.GetFiles(area, "*.template.json", SearchOption.AllDirectories))
            {
                var name = Path.GetFileName(thing).Split('.')[0];
                var home = Path.GetDirectoryName(thing)!;
                // Beside a thing with a folder of its own lie its parts.
                if (home != area && Path.GetFileName(home) != name)
                {
                    continue;
                }
                for (var i = 0; i < times - 1; i++)
                {
                    var copy = JsonNode.Parse(Id().Replace(File.ReadAllText(thing), $"$0again-{i}-"), null, s_asWritten)!;
                    var at = copy["at"]?.AsArray().Select(static number => (float)number!).ToArray() ?? [0, 0, 0];
                    if (home != area)
                    {
                        copy = new JsonObject { ["use"] = Path.GetRelativePath(folder, Path.Combine(home, name)), ["id"] = copy["id"]?.DeepClone(), ["turn"] = copy["turn"]?.DeepClone() ?? 0 };
                    }
                    copy["at"] = new JsonArray(at[0] + s_asides[i].X, at[1], at[2] + s_asides[i].Z);
                    File.WriteAllText(Path.Combine(area, $"{name}Again{i}.template.json"), copy.ToJsonString());
                }
            }
        }
        return folder;
    }

    public static void Delete(string folder)
    {
        if (folder != ProjectContent.Folder)
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [GeneratedRegex("\"id\": \"")]
    private static partial Regex Id();
}
