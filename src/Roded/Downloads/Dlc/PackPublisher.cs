using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Roded.Networking;
using Roded.Platforms.Plugins;

namespace Roded.Downloads.Dlc;

/// <summary>Writes the signed list that a server has beside its packs. That needs the publisher's key.</summary>
public static class PackPublisher
{
    public const string ManifestName = PackServer.ManifestName;

    /// <summary>A version of the game together with its number, as packs are made for it: "1.2.3/10203".</summary>
    public static string BuildOf(string version) => $"{version}/{BuildConfig.NumberOf(version)}";

    public static DLCManifestData List(string build, DateTime published, IEnumerable<PublishedBundle> bundles)
    {
        var list = new DLCManifestData { Build = build, Published = published.ToString("s", CultureInfo.InvariantCulture) };
        foreach (var (pack, content, path, names) in bundles)
        {
            list.AddFileData(pack, content, new DLCManifestFileData(Path.GetFileName(path), DLCManifest.GenerateHash(path)) { Size = new FileInfo(path).Length, Sha256 = CryptographyHelper.Sha256(path), Holds = [.. names.Select(static name => name[..name.IndexOf('.', name.LastIndexOf('/') + 1)]).Distinct()] });
        }
        return list;
    }

    /// <summary>One that was written with this key; null for any other.</summary>
    public static DLCManifestData Read(string signed, RSA key) => Signed.Read(signed, key) is { } list ? DLCManifestData.Read(Encoding.UTF8.GetBytes(list)) : null;

    /// <summary>A file for the server, and which files of the content are in it.</summary>
    public sealed record PublishedBundle(string Pack, string Content, string File, IReadOnlyList<string> Names);

    /// <summary>The list as the game itself has it.</summary>
    public static string Write(DLCManifestData list) => Encoding.UTF8.GetString(PackJson.Write(list));

    /// <summary>The list as the server has it.</summary>
    public static string Write(DLCManifestData list, RSA key) => Signed.Write(Write(list), key);
}
