using System;
using System.IO;
using System.Linq;
using System.Security.Cryptography;

namespace ContentTool;

/// <summary>The code that makes something is part of its fingerprint: it is made anew when that changes, and for no other code's sake.</summary>
internal static class Maker
{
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
}
