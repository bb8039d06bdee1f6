using System;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;

namespace ContentTool;

/// <summary>Tells when something must be made anew: when its sources change, or the code that makes it.</summary>
internal static class Maker
{
    /// <summary>The ending of the file that stands beside each made one and holds the fingerprint of its sources.</summary>
    public const string Marked = ".made";

    /// <summary>The ending of a file that is still being written.</summary>
    public const string Half = ".half";

    /// <summary>The fingerprint of the code, without its comments.</summary>
    /// <param name="what">The folder of the code among this program's resources: "Sculpting".</param>
    public static byte[] PrintOf(string what)
    {
        var maker = typeof(Maker).Assembly;
        using var sources = new MemoryStream();
        foreach (var name in maker.GetManifestResourceNames().Where(name => name.StartsWith($"ContentTool.{what}.", StringComparison.Ordinal)).Order(StringComparer.Ordinal))
        {
            using var source = new StreamReader(maker.GetManifestResourceStream(name)!);
            while (source.ReadLine() is { } line)
            {
                if (!line.TrimStart().StartsWith("//", StringComparison.Ordinal))
                {
                    sources.Write(Encoding.UTF8.GetBytes(line));
                }
            }
        }
        return SHA256.HashData(sources.ToArray());
    }

    /// <summary>Whether the file is there, and was made from sources with this fingerprint.</summary>
    public static bool IsMade(string file, string print) => File.Exists(file) && File.Exists(file + Marked) && File.ReadAllText(file + Marked) == print;

    /// <summary>Makes a file, which counts as made once it is whole.</summary>
    public static void Make(string file, string print, Action<string> write)
    {
        File.Delete(file + Marked);
        write(file);
        File.WriteAllText(file + Marked, print);
    }

    /// <summary>Writes a file beside its place, so that nobody who stops it finds half of it there.</summary>
    public static void WriteWhole(string file, Action<string> write)
    {
        write(file + Half);
        File.Move(file + Half, file, overwrite: true);
    }

    public static void Clear(string file)
    {
        File.Delete(file);
        File.Delete(file + Marked);
    }
}
