using System;
using System.IO;
using System.Linq;
using System.Security.Cryptography;

namespace ContentTool;

/// <summary>The code that makes something is part of its fingerprint: it is made anew when that changes, and for no other code's sake.</summary>
internal static class Maker
{
    /// <summary>Stands beside what was made, and tells of what.</summary>
    public const string Marked = ".made";

    /// <param name="what">The folder of the code, as this program has it inside: "Sculpting".</param>
    public static byte[] PrintOf(string what)
    {
        var maker = typeof(Maker).Assembly;
        using var sources = new MemoryStream();
        foreach (var name in maker.GetManifestResourceNames().Where(name => name.StartsWith($"ContentTool.{what}.", StringComparison.Ordinal)).Order(StringComparer.Ordinal))
        {
            using var source = maker.GetManifestResourceStream(name)!;
            source.CopyTo(sources);
        }
        return SHA256.HashData(sources.ToArray());
    }

    /// <summary>It was made of the same things before, and is still there.</summary>
    public static bool IsMade(string file, string print) => File.Exists(file) && File.Exists(file + Marked) && File.ReadAllText(file + Marked) == print;

    public static void Mark(string file, string print) => File.WriteAllText(file + Marked, print);

    public static void Clear(string file)
    {
        File.Delete(file);
        File.Delete(file + Marked);
    }
}
