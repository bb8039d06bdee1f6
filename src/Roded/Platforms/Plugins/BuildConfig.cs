using System;
using Engine;
using Engine.Device;

namespace Roded.Platforms.Plugins;

/// <summary>Describes this build of the game.</summary>
internal static class BuildConfig
{
    /// <summary>Grows with the version: 1.2.3 is 10203.</summary>
    public static int VERSION_CODE => NumberOf(App.Options.Version);

    public static int NumberOf(string text)
        => Version.TryParse(text, out var version) ? (version.Major * 10_000) + (version.Minor * 100) + Math.Max(version.Build, 0) : -1;
}

/// <summary>The version of the operating system.</summary>
[PluginClass("android.os.Build$VERSION")]
internal static class SystemVersion
{
    public static string RELEASE => DeviceFacts.SystemVersion.ToString();

    public static int SDK_INT => DeviceFacts.PlatformLevel;
}
