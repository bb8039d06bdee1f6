using System.Collections.Generic;
using Engine.Device;

namespace Roded.Platforms;

/// <summary>Where the files that were made for one platform lie.</summary>
public static class PlatformDirectoryResolver
{
    private static readonly Dictionary<RuntimePlatform, string> s_runtimePlatformMap = new()
    {
        [RuntimePlatform.Android] = PlatformNames.Android,
        [RuntimePlatform.IPhonePlayer] = PlatformNames.iOS,
        [RuntimePlatform.OSXEditor] = PlatformNames.Osx,
        [RuntimePlatform.OSXPlayer] = PlatformNames.Osx,
        [RuntimePlatform.WindowsEditor] = PlatformNames.Windows,
        [RuntimePlatform.WindowsPlayer] = PlatformNames.Windows,
    };

    public static string GetPlatformName(RuntimePlatform platform)
        => s_runtimePlatformMap.TryGetValue(platform, out var name) ? name : platform.ToString();

    public static class PlatformNames
    {
        public const string Android = "Android";
        public const string iOS = "iOS";
        public const string Linux = "Linux";
        public const string Osx = "OSX";
        public const string Windows = "Windows";
    }
}
