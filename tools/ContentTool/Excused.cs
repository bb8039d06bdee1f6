using System.IO;
using System.Linq;

namespace ContentTool;

/// <summary>Reads lists of exceptions to a check: a name in each line, with the reasons above as comments.</summary>
internal static class Excused
{
    public static string[] Read(string list)
    {
        using var reader = new StreamReader(typeof(Excused).Assembly.GetManifestResourceStream("ContentTool." + list)!);
        return [.. reader.ReadToEnd().Split('\n').Select(static line => line.Split('#')[0].Trim()).Where(static line => line.Length > 0)];
    }
}
