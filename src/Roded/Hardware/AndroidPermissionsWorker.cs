using Roded.Platforms.Plugins;

namespace Roded.Hardware;

/// <summary>The plug-in that knows the permissions.</summary>
internal static class AndroidPermissionsWorker
{
    private const string ClassName = "com.roded.permissions.Permissions";

    public static bool CheckPermission(PermissionMediaType type) => Plugin.CallStatic<bool>(ClassName, "CheckPermission", (int)type);

    public static void RequestPermission(PermissionMediaType type, string objectName, string methodName)
        => Plugin.CallStatic(ClassName, "RequestPermission", (int)type, objectName, methodName);

    public static bool AreRequiredPermissionsGranted() => Plugin.CallStatic<bool>(ClassName, "AreRequiredPermissionsGranted");
}
