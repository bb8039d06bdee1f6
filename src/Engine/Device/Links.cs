using System;
using System.ComponentModel;
using System.Diagnostics;

namespace Engine.Device;

/// <summary>The one opener for pages outside the game: http, https and mailto, nothing else.</summary>
public static class Links
{
    /// <summary>Hands an address to the system. Tests put their own here.</summary>
    public static Func<Uri, bool> Opener { get; set; } = OpenWithSystem;

    /// <summary>False when the address is none of these or nothing could open it.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "mailto"))
        {
            EngineLog.Warning($"\"{address}\" is no address that may be opened.");
            return false;
        }
        return Opener(uri);
    }

    private static bool OpenWithSystem(Uri uri)
    {
        // The address is one argument of a program, never a line for a shell.
        var program = OperatingSystem.IsWindows() ? "explorer" : OperatingSystem.IsMacOS() ? "open" : "xdg-open";
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program) { ArgumentList = { uri.AbsoluteUri }, UseShellExecute = false });
            return process is not null;
        }
        catch (Exception exception) when (exception is Win32Exception or InvalidOperationException)
        {
            EngineLog.Warning($"No page could be opened: {exception.Message}");
            return false;
        }
    }
}
