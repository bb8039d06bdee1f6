using System;
using System.IO;
using System.Text;

namespace ContentTool.Releases;

/// <summary>
/// What a family double-clicks. It must be a program: of a script the desktop shows the text. It is the small one that .NET makes beside the
/// game's code, told that this code lies in a folder of its own.
/// </summary>
internal static class Starter
{
    // .NET leaves so much room in it for the path of the code.
    private const int Room = 1024;

    /// <param name="program">The starter that .NET has made beside the code.</param>
    /// <param name="code">What it starts by now, beside it.</param>
    /// <param name="to">Where it goes, above the folder in which it lies.</param>
    /// <param name="slash">Between folders, on the system for which it is.</param>
    public static void Move(string program, string code, string to, char slash)
    {
        var bytes = File.ReadAllBytes(program);
        var old = Encoding.UTF8.GetBytes(code + "\0");
        var place = bytes.AsSpan().IndexOf(old);
        var path = Encoding.UTF8.GetBytes(Path.GetRelativePath(Path.GetDirectoryName(to)!, Path.Combine(Path.GetDirectoryName(program)!, code)).Replace(Path.DirectorySeparatorChar, slash));
        if (place < 0 || path.Length >= Room || bytes.AsSpan(place + old.Length, Room - old.Length).ContainsAnyExcept((byte)0))
        {
            throw new IOException($"{program} has no room for the path of {code}, so the game can't be started from the folder above.");
        }
        path.CopyTo(bytes, place);
        File.WriteAllBytes(to, bytes);
        File.Delete(program);
    }
}
