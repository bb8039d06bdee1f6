using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using ContentTool.Films;

namespace ContentTool;

/// <summary>Packs what a steered game has filmed; <c>tools/films</c> plays the game for it.</summary>
internal sealed class FilmCommand : Command
{
    public override string Name => "film";

    public override string Summary => "FILE.mkv 640x360 QUALITY eng=PART1.mkv,PART2.mkv fre=... packs recordings of the game into one film";

    public override int Run(string content, string[] words, TextWriter output)
    {
        if (words.Length < 4 || words[1].Split('x') is not [var width, var height])
        {
            return ShowUse(output);
        }
        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
        var recordings = new List<(string, string[])>(words[3..].Select(static word => word.Split('=') is [var language, var files] ? (language, files.Split(',')) : throw new ArgumentException(word)));
        new FilmPacker(Number(width), Number(height), Number(words[2])).Pack(recordings, words[0]);
        output.WriteLine(FormattableString.Invariant($"{words[0]}: {new FileInfo(words[0]).Length / 1e6:0.0} MB"));
        return 0;
    }
}
