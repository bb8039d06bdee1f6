using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using ContentTool.Pictures;
using ContentTool.Sculpting;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;

namespace ContentTool;

/// <summary>Makes everything that the game reads but nobody keeps: models, atlases, pictures to colour, ground and worlds. Each is made once, and again when its sources change.</summary>
internal sealed class BuildCommand : Command
{
    private static readonly byte[] s_maker = Maker.PrintOf("Sculpting");

    public override string Name => "build";

    public override string Summary => "makes the models and atlases that have changed, and what the game must know of its worlds; --all makes everything anew, --models looks at nothing else";

    public override int Run(string content, string[] words, TextWriter output)
    {
        var problems = 0;
        var made = 0;
        var watch = Stopwatch.StartNew();
        foreach (var path in SculptFile.FindAll(content))
        {
            try
            {
                made += Make(content, path, words.Contains("--all")) ? 1 : 0;
            }
            catch (Exception exception) when (exception is ContentException or IOException)
            {
                problems++;
                output.WriteLine(exception.Message);
            }
            catch (Exception exception) when (ContentProblems.IsMistake(exception))
            {
                problems++;
                output.WriteLine(ContentException.Line(SculptFile.NameOf(path, content), null, null, exception.Message));
            }
        }
        ClearLeftovers(content);
        if (made + problems > 0)
        {
            output.WriteLine($"{made} {(made == 1 ? "model" : "models")} made in {watch.Elapsed.TotalSeconds:0.0} s, {problems} with mistakes.");
        }
        if (words.Contains("--models"))
        {
            return problems > 0 ? 1 : 0;
        }
        watch.Restart();
        try
        {
            if (AtlasMaker.Make(content, words.Contains("--all")) is > 0 and var atlases)
            {
                output.WriteLine($"{atlases} atlases made in {watch.Elapsed.TotalSeconds:0.0} s.");
            }
            watch.Restart();
            if (PictureMaker.Make(content, words.Contains("--all")) is > 0 and var pictures)
            {
                output.WriteLine($"{pictures} pictures to colour made in {watch.Elapsed.TotalSeconds:0.0} s.");
            }
            watch.Restart();
            if (LandMaker.Make(content, words.Contains("--all")) is > 0 and var lands)
            {
                output.WriteLine($"{lands} {(lands == 1 ? "landscape" : "landscapes")} made in {watch.Elapsed.TotalSeconds:0.0} s.");
            }
            if (TownMaker.Make(content, words.Contains("--all")) is > 0 and var towns)
            {
                output.WriteLine($"{towns} {(towns == 1 ? "place" : "places")} prepared for the lessons.");
            }
            watch.Restart();
            if (WorldMaker.Make(content, words.Contains("--all")))
            {
                output.WriteLine($"Worlds made in {watch.Elapsed.TotalSeconds:0.0} s.");
            }
        }
        catch (ContentException exception)
        {
            problems++;
            output.WriteLine(exception.Message);
        }
        return problems > 0 ? 1 : 0;
    }

    private static bool Make(string content, string path, bool isForced)
    {
        var sculpt = SculptFile.Read(path, content);
        var target = Path.Combine(content, "Models", path + GlbReader.Ending);
        var print = FingerprintOf(sculpt.Sources);
        if (!isForced && Maker.IsMade(target, print))
        {
            return false;
        }
        byte[] model;
        try
        {
            model = GlbWriter.Write(sculpt);
        }
        catch (ArgumentOutOfRangeException) when (SculptMesher.Make(sculpt).Triangles.Count == 0)
        {
            throw new ContentException(SculptFile.NameOf(path, content), null, "cell", FormattableString.Invariant($"nothing is left of it, as its shapes are thinner than {sculpt.Cell}; try a smaller one"));
        }
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        Maker.Make(target, print, file => File.WriteAllBytes(file, model));
        return true;
    }

    // Deletes models whose sculpt is gone, which the game would still find here. Models that were made by hand have no mark, and stay.
    private static void ClearLeftovers(string content)
    {
        var models = Path.Combine(content, "Models");
        var known = SculptFile.FindAll(content).ToHashSet();
        const string ending = GlbReader.Ending + Maker.Marked;
        foreach (var mark in Directory.Exists(models) ? Directory.GetFiles(models, "*" + ending, SearchOption.AllDirectories) : [])
        {
            if (!known.Contains(Path.GetRelativePath(models, mark)[..^ending.Length].Replace('\\', '/')))
            {
                Maker.Clear(mark[..^Maker.Marked.Length]);
            }
        }
    }

    private static string FingerprintOf(IEnumerable<AssetFile> files)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(s_maker);
        foreach (var file in files)
        {
            hash.AppendData(file.Bytes);
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
