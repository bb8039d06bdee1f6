using System;
using System.IO;
using System.Text;

namespace ContentTool.Releases;

/// <summary>
/// Makes the program that a family double-clicks; of a script the desktop would show the text. It is a copy of the small one that .NET
/// makes beside the game's code, with the path of that code changed.
/// </summary>
internal static class Starter
{
    // The length that .NET reserves in the program for the path of the code.
    private const int Room = 1024;

    /// <param name="program">The program that .NET has made beside the code.</param>
    /// <param name="code">The name of the code that it starts now.</param>
    /// <param name="to">Where the new program goes, above the folder of the code.</param>
    /// <param name="slash">What stands between folders on the system of the release.</param>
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
