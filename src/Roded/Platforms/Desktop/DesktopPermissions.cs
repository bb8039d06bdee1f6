using Engine.Objects;
using Roded.FrameHooks;

namespace Roded.Platforms.Plugins;

/// <summary>A desktop guards nothing that the game uses, so everything is granted.</summary>
[PluginClass("com.roded.permissions.Permissions")]
internal static class DesktopPermissions
{
    public static bool CheckPermission(int mediaType) => true;

    public static bool AreRequiredPermissionsGranted() => true;

    public static void RequestPermission(int mediaType, string objectName, string methodName)
        => DelayCall.ByOneFrame(() => Scenes.SendMessage(objectName, methodName, "GRANTED"));
}
