using System;
using System.ComponentModel;
using System.Diagnostics;
using System.IO;
using System.Runtime.InteropServices;

namespace HoundSquad;

/// <summary>
/// What a new place brings is to be set aside in small portions, or the picture would stand still while garbage is collected. .NET asks only
/// the environment how large they may be, and before any code of ours runs: a game that a family starts by a double-click starts itself
/// once more, with that in it. <c>./play</c> and the bundle on macOS say it themselves.
/// </summary>
internal static class Portions
{
    private const string Name = "DOTNET_GCGen1MaxBudget";
    private const string Size = "0x40000";

    /// <summary>True when another process plays instead, so that this one may end.</summary>
    public static bool StartWithThem(string[] words)
    {
        // Developers start the game with "dotnet"; families start the program itself.
        if (Environment.GetEnvironmentVariable(Name) is not null || Environment.ProcessPath is not { } program || Path.GetFileNameWithoutExtension(program) == "dotnet")
        {
            return false;
        }
        if (!OperatingSystem.IsWindows())
        {
            // The process stays the same, and only goes on here if that fails.
            if (SetEnvironment(Name, Size, 1) == 0)
            {
                Execute(program, [program, .. words, null]);
            }
            return false;
        }
        try
        {
            using var game = Process.Start(new ProcessStartInfo(program, words) { Environment = { [Name] = Size } });
            return game is not null;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    [DllImport("libc", EntryPoint = "setenv")]
    private static extern int SetEnvironment(string name, string value, int overwrites);

    [DllImport("libc", EntryPoint = "execv")]
    private static extern int Execute(string program, string?[] words);
}
