using System;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Xml.Linq;

namespace ContentTool.Releases;

/// <summary>
/// Writes the licence texts of all packages beside the game. Most packages bring theirs; of the others only the name of the licence is
/// known, and its text is taken from tools/licences.
/// </summary>
internal static class Licences
{
    /// <param name="dependencies">The list of packages that the compiler writes beside the program.</param>
    public static void Write(string dependencies, string packages, string texts, string folder)
    {
        Directory.CreateDirectory(folder);
        using var list = JsonDocument.Parse(File.ReadAllBytes(dependencies));
        foreach (var library in list.RootElement.GetProperty("libraries").EnumerateObject())
        {
            var type = library.Value.GetProperty("type").GetString();
            if (type is "package" or "runtimepack" && library.Name.Split('/') is [var name, var version])
            {
                name = type == "runtimepack" ? name["runtimepack.".Length..] : name;
                WriteOne(name, Path.Combine(packages, name.ToLowerInvariant(), version), texts, folder);
            }
        }
        File.Copy(Path.Combine(texts, "SDL.txt"), Path.Combine(folder, "SDL.txt"), overwrite: true);
    }

    private static void WriteOne(string name, string package, string texts, string folder)
    {
        if (!Directory.Exists(package))
        {
            throw new IOException($"The package {name} is not at {package}, so its licence is not known.");
        }
        var own = Directory.GetFiles(package).Where(static file => Is(file, "LICENSE") || Is(file, "LICENCE") || Is(file, "THIRD-PARTY") || Is(file, "NOTICE")).ToArray();
        foreach (var file in own)
        {
            File.Copy(file, Path.Combine(folder, $"{name} {Path.GetFileNameWithoutExtension(file)}.txt"), overwrite: true);
        }
        if (Array.Exists(own, static file => Is(file, "LICEN")))
        {
            return;
        }
        var facts = XDocument.Load(Directory.GetFiles(package, "*.nuspec").Single()).Descendants().ToLookup(static element => element.Name.LocalName, static element => element.Value.Trim());
        var text = Path.Combine(texts, facts["license"].FirstOrDefault() + ".txt");
        if (!File.Exists(text))
        {
            throw new IOException($"The package {name} has the licence \"{facts["license"].FirstOrDefault()}\", and there is no {text}.");
        }
        var copyright = facts["copyright"].Concat(facts["authors"].Select(static authors => $"Copyright (c) {authors}")).First();
        File.WriteAllText(Path.Combine(folder, $"{name} LICENSE.txt"), File.ReadAllText(text).Replace("$COPYRIGHT", copyright, StringComparison.Ordinal));
    }

    private static bool Is(string file, string start) => Path.GetFileName(file).StartsWith(start, StringComparison.OrdinalIgnoreCase);
}
