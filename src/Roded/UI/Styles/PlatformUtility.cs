using Engine.Device;

namespace Roded.UI.Styles;

public static class PlatformUtility
{
    /// <summary>The platform by which settings are chosen.</summary>
    public static RuntimePlatform GetTargetPlatform() => DeviceFacts.Platform;
}
