/*
 * Turns the folders of one pack into Brotli bundles under live/BUILD in the target folder, beside
 * a manifest written with the key. Run takes the parts from the packs file, lets PackFiles decide
 * which files leave the game, and writes one bundle per part before the manifest is made from
 * them. With --slim, MakeSlim then copies the content without those files and changes the copy's
 * settings. Both halves use the same key and manifest list, so the copy gets the public half of
 * the key that wrote the manifest.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Xml.Linq;
using Engine.Assets;
using Roded.Downloads.Dlc;

namespace ContentTool.Packs;

/// <summary>Packs a world for a web server, from which the game fetches it, and leaves the content of a game without that world.</summary>
internal sealed class PackCommand : Command
{
    private const string PacksFile = "Configs/DLCPacks.json";
    private const string ManifestFile = "Configs/DLCManifest.json";
    private const string KeyFile = "Initialization/ConfigurationsSettings.asset.json";

    public override string Name => "pack";

    public override string Summary => "SAUR --to FOLDER --key KEY makes the world of a pack ready for a server; --build 1.2.3/10203 says for which game, --slim CONTENT --host SERVER makes a game without it";

    public override int Run(string content, string[] words, TextWriter output)
    {
        // Takes the word after an option: in "SAUR --to out", Said("--to") gives "out". An option
        // that is absent or is the last word gives null.
        string? Said(string word) => Array.IndexOf(words, word) is >= 0 and var at && at + 1 < words.Length ? words[at + 1] : null;
        var packs = JsonNode.Parse(File.ReadAllText(Path.Combine(content, PacksFile)))!["DLCPacks"]!.AsObject();
        // The name must be the first word, ahead of the options. An unknown name or a missing --to
        // or --key ends the run before anything is written.
        if (words.FirstOrDefault() is not { } name || packs[name] is not { } pack || Said("--to") is not { } to || Said("--key") is not { } keyFile)
        {
            output.WriteLine($"tools/content pack NAME --to FOLDER --key KEY; the packs are {string.Join(", ", packs.Select(static known => known.Key))}");
            return 2;
        }
        using var key = ReadKey(keyFile, output);
        var build = Said("--build") ?? FindBuild(content);
        var folder = Path.Combine(to, "live", build);
        Directory.CreateDirectory(folder);
        var bundles = new List<PackPublisher.PublishedBundle>();
        var files = new List<string>();
        foreach (var (part, place) in pack["Contents"]!.AsObject())
        {
            // A part is searched by itself, so the pack's other parts count as the rest of the
            // game here: a file that their JSON or XML names stays out of this bundle.
            var found = PackFiles.Find(content, [(string)place!]);
            files.AddRange(found.Packed);
            bundles.Add(new(name, part, Path.Combine(folder, part + ".bundle"), found.Packed));
            // The block closes the bundle before its length is read for the report, the manifest
            // and the slim game.
            using (var bundle = File.Create(bundles[^1].File))
            {
                Bundle.Write(bundle, content, found.Packed, new BrotliProvider());
            }
            output.WriteLine($"{part}: {found.Packed.Count} files, {found.Packed.Sum(file => new FileInfo(Path.Combine(content, file)).Length) / 1000:N0} kB, {new FileInfo(bundles[^1].File).Length / 1000:N0} kB packed. Needed without it too:");
            found.Kept.ForEach(file => output.WriteLine("    " + file));
        }
        var list = PackPublisher.List(build, DateTime.UtcNow, bundles);
        var listFile = Path.Combine(folder, PackPublisher.ManifestName);
        // Must come before the write, which replaces the file that the other packs are read from.
        AddOthers(list, listFile, name, key);
        File.WriteAllText(listFile, PackPublisher.Write(list, key));
        if (Said("--slim") is { } slim)
        {
            MakeSlim(content, slim, files, list, bundles.Sum(static bundle => new FileInfo(bundle.File).Length), name, Said("--host"), key);
            output.WriteLine($"{slim} is the content of a game without it.");
        }
        return 0;
    }

    private static string FindBuild(string content)
        => PackPublisher.BuildOf(XDocument.Load(Path.Combine(content, "..", "src", "HoundSquad", "HoundSquad.csproj")).Descendants("Version").First().Value);

    private static RSA ReadKey(string file, TextWriter output)
    {
        // Importing replaces this key, so the 2048 bits hold just for a new file. The caller
        // disposes of the key.
        var key = RSA.Create(2048);
        if (File.Exists(file))
        {
            key.ImportFromPem(File.ReadAllText(file));
        }
        else
        {
            // A bare file name has no folder part, and creating a folder with an empty name
            // throws; the full path avoids that.
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            File.WriteAllText(file, key.ExportPkcs8PrivateKeyPem());
            if (!OperatingSystem.IsWindows())
            {
                File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
            }
            output.WriteLine($"{file} is a new key. Nobody else may have it, and without it nobody can publish for the games that know it.");
        }
        return key;
    }

    // Lists the packs again that were made before for the same game.
    private static void AddOthers(DLCManifestData list, string listFile, string name, RSA key)
    {
        if (File.Exists(listFile) && PackPublisher.Read(File.ReadAllText(listFile), key) is { } before)
        {
            // The pack at hand is skipped, as its new entry is already in the list and the old one
            // would overwrite it.
            foreach (var (other, contents) in before.DLCPacks.Where(pack => pack.Key != name))
            {
                list.DLCPacks[other] = contents;
            }
        }
    }

    private static void MakeSlim(string content, string slim, List<string> without, DLCManifestData list, long size, string name, string? host, RSA key)
    {
        var left = without.ToHashSet();
        // The paths get forward slashes because the packed files are listed that way; otherwise
        // none in a subfolder would match on Windows.
        foreach (var file in Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(content, file).Replace('\\', '/')))
        {
            if (!left.Contains(file) && !PackFiles.IsRaw(file))
            {
                Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(slim, file))!);
                File.Copy(Path.Combine(content, file), Path.Combine(slim, file), overwrite: true);
            }
        }
        // Changes the copy, not the source content. Without --host the copied download hosts stay
        // as they are.
        Change(Path.Combine(slim, PacksFile), packs =>
        {
            var pack = packs["DLCPacks"]![name]!;
            (pack["GoogleDeliveryMode"], pack["ByteSize"]) = ((int)PackDeliveryMode.RodedDownload, size);
            if (host is not null)
            {
                packs["DownloadHosts"] = new JsonObject { ["default"] = host };
            }
        });
        Change(Path.Combine(slim, KeyFile), settings => settings["_publicKey"] = key.ToXmlString(includePrivateParameters: false));
        File.WriteAllText(Path.Combine(slim, ManifestFile), PackPublisher.Write(list));
    }

    private static void Change(string file, Action<JsonNode> change)
    {
        // Comments would make the parser throw by default. They are skipped, and so are lost from
        // the rewritten file.
        var json = JsonNode.Parse(File.ReadAllText(file), documentOptions: new() { CommentHandling = JsonCommentHandling.Skip })!;
        change(json);
        File.WriteAllText(file, json.ToJsonString(new() { WriteIndented = true }));
    }
}
