using System;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using SDL;
using static SDL.SDL3;

namespace Engine.Device;

/// <summary>Facts about the computer on which the game runs.</summary>
public static class DeviceFacts
{
    /// <summary>Dots an inch of a screen that shows things at their usual size.</summary>
    public const float UsualDpi = 96;

    private const int IdBytes = 16;

    // Three, since all saves are worthless without it, and of three one that changed is known.
    private static readonly string[] s_idFiles = ["device-id", "device-id.copy", "device-id.copy2"];

    private static string? s_id;

    /// <summary>Random, made at the first start and kept beside the saves: 32 plain letters and digits.</summary>
    public static string Id
    {
        get
        {
            if (s_id is null)
            {
                // Most of the copies are right. Where only two differ, somebody has changed the newer one.
                s_id = s_idFiles.Select(static file => (File: file, Id: ReadId(file))).Where(static kept => kept.Id is not null)
                    .GroupBy(static kept => kept.Id)
                    .OrderByDescending(static same => same.Count())
                    .ThenBy(static same => same.Min(static kept => File.GetLastWriteTimeUtc(UserFiles.PathOf(kept.File))))
                    .FirstOrDefault()?.Key
                    ?? Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(IdBytes));
                KeepId();
            }
            return s_id;
        }
    }

    public static string Model => RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>The name that the owner has given to the computer.</summary>
    public static string Name => Environment.MachineName;

    public static DeviceType Type => DeviceType.Desktop;

    /// <summary>The platform for the game's rules. A desktop behaves like this one.</summary>
    public static RuntimePlatform Platform => RuntimePlatform.Android;

    public static bool IsMobile => Platform is RuntimePlatform.Android or RuntimePlatform.IPhonePlayer;

    /// <summary>How new that platform counts: it keeps pictures itself, without a permission.</summary>
    public static int PlatformLevel => 35;

    public static OperatingSystemFamily Family
        => System.OperatingSystem.IsWindows() ? OperatingSystemFamily.Windows
            : System.OperatingSystem.IsMacOS() ? OperatingSystemFamily.MacOSX
            : System.OperatingSystem.IsLinux() ? OperatingSystemFamily.Linux
            : OperatingSystemFamily.Other;

    public static string OperatingSystem => Environment.OSVersion.VersionString;

    public static Version SystemVersion => Environment.OSVersion.Version;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Bytes left where the saves go. Null when nobody knows.</summary>
    public static long? FreeStorage => AskDrive(static drive => drive.AvailableFreeSpace);

    public static long? TotalStorage => AskDrive(static drive => drive.TotalSize);

    public static int ProcessorCount => Environment.ProcessorCount;

    /// <summary>In megahertz; 0 if the system doesn't provide it.</summary>
    public static int ProcessorFrequency
        => double.TryParse(ProcessorFact("cpu MHz"), CultureInfo.InvariantCulture, out var megahertz) ? (int)Math.Round(megahertz) : 0;

    public static string ProcessorName
        => ProcessorFact("model name") ?? Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER") ?? RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>From 0 to 1, and -1 without a battery.</summary>
    public static float BatteryLevel => Power.Level;

    public static BatteryStatus BatteryStatus => Power.Status;

    /// <summary>Two small letters, such as "en".</summary>
    public static string Language => Locale.Split('_', '-')[0].ToLowerInvariant();

    /// <summary>Two capital letters, or nothing when the system names no country.</summary>
    public static string Country => Locale.Split('_', '-') is { Length: > 1 } parts ? parts[1].ToUpperInvariant() : "";

    // The value can end with an encoding: "en_GB.UTF-8". Not every system sets it.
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
            return PreferredLocale ?? "en";
        }
    }

    private static unsafe string? PreferredLocale
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            if (locales is null || locales.Count == 0)
            {
                return null;
            }
            return $"{Marshal.PtrToStringUTF8((nint)locales[0].language)}_{Marshal.PtrToStringUTF8((nint)locales[0].country)}";
        }
    }

    private static unsafe (float Level, BatteryStatus Status) Power
    {
        get
        {
            int percent;
            var status = SDL_GetPowerInfo(null, &percent) switch
            {
                SDL_PowerState.SDL_POWERSTATE_ON_BATTERY => BatteryStatus.Discharging,
                SDL_PowerState.SDL_POWERSTATE_CHARGING => BatteryStatus.Charging,
                SDL_PowerState.SDL_POWERSTATE_CHARGED => BatteryStatus.Full,
                _ => BatteryStatus.Unknown,
            };
            return (percent < 0 ? -1 : percent / 100f, status);
        }
    }

    // Linux lists each processor in lines of "name : value".
    private static string? ProcessorFact(string name)
    {
        const string List = "/proc/cpuinfo";
        var line = File.Exists(List) ? File.ReadLines(List).FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal)) : null;
        return line?[(line.IndexOf(':') + 1)..].Trim();
    }

    /// <summary>Writes the id where it is missing: the disk may have been full, or somebody cleared the folder. False when it is nowhere then.</summary>
    public static bool KeepId()
    {
        var isKept = false;
        foreach (var file in s_idFiles)
        {
            // A file that is there but can't be read now may hold the true id.
            var isFree = UserFiles.ReadNow(file) is not null || !UserFiles.Disk.Exists(UserFiles.PathOf(file));
            isKept |= ReadId(file) == Id || isFree && UserFiles.WriteNow(file, System.Text.Encoding.ASCII.GetBytes(Id));
        }
        return isKept;
    }

    private static long? AskDrive(Func<DriveInfo, long> question)
    {
        try
        {
            var folder = Path.GetFullPath(App.Options.UserFolder);
            // Before the first start the folder isn't there yet, but one above it is.
            while (!Directory.Exists(folder) && Path.GetDirectoryName(folder) is { } parent)
            {
                folder = parent;
            }
            return question(new DriveInfo(folder));
        }
        catch (Exception exception) when (exception is IOException or ArgumentException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    internal static void Reset() => s_id = null;

    private static string? ReadId(string file)
        => UserFiles.ReadNow(file) is { } bytes && System.Text.Encoding.ASCII.GetString(bytes).Trim() is { Length: IdBytes * 2 } id && id.All(char.IsAsciiHexDigitLower) ? id : null;
}
