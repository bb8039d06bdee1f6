using System;
using System.IO;
using System.Security.Cryptography;

namespace Engine.Device;

public enum DevicePlatform
{
    Android,
    IOS,
    TVOS,
    MacOS,
    Windows,
    Linux,
}

/// <summary>What there is to know about the machine the game runs on.</summary>
public static class DeviceFacts
{
    private const string IdFile = "device-id";

    private static string? s_id;

    /// <summary>Random, made at the first start and kept beside the saves: 32 plain letters and digits.</summary>
    public static string Id => s_id ??= ReadOrMakeId();

    /// <summary>Whose ways the game follows: desktops do as Android phones do, and have stand-ins for what they lack.</summary>
    public static DevicePlatform Platform => DevicePlatform.Android;

    public static string Model => Environment.MachineName;

    public static string OperatingSystem => Environment.OSVersion.VersionString;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Bytes left where the saves go; 0 when nobody knows.</summary>
    public static long FreeStorage => Drive?.AvailableFreeSpace ?? 0;

    public static long TotalStorage => Drive?.TotalSize ?? 0;

    /// <summary>Two small letters, such as "en".</summary>
    public static string Language => Locale.Split('_', '-')[0].ToLowerInvariant();

    /// <summary>Two capital letters, or nothing when the system names no country.</summary>
    public static string Country => Locale.Split('_', '-') is { Length: > 1 } parts ? parts[1].ToUpperInvariant() : "";

    // LANGUAGE may hold a list, the others an encoding: "en_GB.UTF-8".
    private static string Locale
    {
        get
        {
            foreach (var name in (string[])["LC_ALL", "LC_MESSAGES", "LANG"])
            {
                var value = Environment.GetEnvironmentVariable(name)?.Split('.', '@')[0];
                if (!string.IsNullOrEmpty(value) && value is not ("C" or "POSIX"))
                {
                    return value;
                }
            }
            return "en";
        }
    }

    private static DriveInfo? Drive
    {
        get
        {
            try
            {
                return new DriveInfo(Path.GetFullPath(App.Options.UserFolder));
            }
            catch (Exception exception) when (exception is IOException or ArgumentException or UnauthorizedAccessException)
            {
                return null;
            }
        }
    }

    internal static void Reset() => s_id = null;

    private static string ReadOrMakeId()
    {
        if (UserFiles.ReadText(IdFile)?.Trim() is { Length: >= 10 } known)
        {
            return known;
        }
        var id = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        UserFiles.WriteText(IdFile, id);
        return id;
    }
}
