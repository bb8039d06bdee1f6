using Roded.Platforms.Plugins;

namespace Roded.Hardware;

/// <summary>The plug-in that knows the permissions.</summary>
internal static class AndroidPermissionsWorker
{
    /// <summary>The system's answers to a request for camera or microphone.</summary>
    public enum AVAuthorizationStatus
    {
        PRE_ANDROIDM = -1,
        AVAuthorizationStatusNotDetermined = 0,
        AVAuthorizationStatusRestricted = 1,
        AVAuthorizationStatusDenied = 2,
        AVAuthorizationStatusAuthorized = 3,
    }

    private const string ClassName = "com.roded.permissions.Permissions";

    public static bool CheckPermission(PermissionMediaType type) => Plugin.CallStatic<bool>(ClassName, "CheckPermission", (int)type);

    public static void RequestPermission(PermissionMediaType type, string objectName, string methodName)
        => Plugin.CallStatic(ClassName, "RequestPermission", (int)type, objectName, methodName);

    public static bool AreRequiredPermissionsGranted() => Plugin.CallStatic<bool>(ClassName, "AreRequiredPermissionsGranted");
}
