using Engine.Device;
using Engine.Sound;

namespace Roded.Platforms.Plugins;

/// <summary>How loud the game may be. The volume of a whole desktop is nobody else's business.</summary>
[PluginClass("com.roded.hardware.AndroidSpeaker")]
internal static class DesktopSpeaker
{
    public static float getMusicStreamVolume() => SoundListener.MasterVolume;

    public static float getMusicStreamVolumeRatio() => SoundListener.MasterVolume;

    public static string getDeviceAudioSource() => AudioOutput.DeviceName;
}

/// <summary>The drive with the saves. If the system doesn't tell its free space, it counts as empty, so that the game can start.</summary>
[PluginClass("com.roded.hardware.AndroidStorage")]
internal static class DesktopStorage
{
    public static long getAvailableFreeSpace() => DeviceFacts.FreeStorage ?? long.MaxValue;

    public static long getTotalDeviceSpace() => DeviceFacts.TotalStorage ?? long.MaxValue;
}
