using System;
using Engine.Numbers;
using Roded.Patterns.Singleton;
using Roded.Saving;

namespace Roded.Hardware;

/// <summary>Asks the system for permissions, and hears its answers under its own name.</summary>
public sealed class Permissions : SingletonComponent<Permissions>
{
    public const string PermissionCallbackGranted = "GRANTED";
    public const string PermissionCallbackDenied = "DENIED";
    public const string PermissionCallbackUnrestricted = "UNRESTRICTED";
    public const string RodedStatusSaveKeySuffix = "_RODED_PERMISSION_STATUS";

    // Measured on a tablet, in the units of the interface camera.
    private static readonly Bounds s_iPadWindowBounds = new(new Vector3(0.55f, 0.2f, 0), new Vector3(269.99f, 126.3f, 1));
    private static readonly Bounds s_iPadButtonBounds = new(new Vector3(68.2f, -40.4f, 0), new Vector3(135.4f, 44.6f, 1));

    private Action _permissionCallback;

    /// <summary>Where the system's question stands.</summary>
    public static Bounds NativePopupBounds => s_iPadWindowBounds;

    /// <summary>Where its "OK" stands.</summary>
    public static Bounds NativeOkButtonBounds => s_iPadButtonBounds;

    /// <summary>Granted or unknown: the system doesn't tell a refusal from a question that was never asked.</summary>
    public static PermissionStatusType GetDeviceStatus(PermissionMediaType type)
        => AndroidPermissionsWorker.CheckPermission(type) ? PermissionStatusType.Granted : PermissionStatusType.Unknown;

    /// <summary>The answer goes to a method of a scene object, both by name.</summary>
    public static void RequestPermission(PermissionMediaType type, string callbackObjectName, string callbackFunctionName)
        => AndroidPermissionsWorker.RequestPermission(type, callbackObjectName, callbackFunctionName);

    /// <summary>The permission's state in the game's own notes.</summary>
    public static PermissionStatusType GetRodedStatus(PermissionMediaType type)
        => (PermissionStatusType)(SaveManager.Instance?.Load(type + RodedStatusSaveKeySuffix, 0) ?? 0);

    public static void SetRodedStatus(PermissionMediaType type, PermissionStatusType status)
        => SaveManager.Instance?.Save(type + RodedStatusSaveKeySuffix, (int)status, true);

    /// <summary>Opens the system's page for permissions, where there is one.</summary>
    public static void GoToPrivacySettings()
    {
    }

    public static bool AreRequiredPermissionsGranted() => AndroidPermissionsWorker.AreRequiredPermissionsGranted();

    /// <summary>The callback hears of every answer from now on, to whatever question.</summary>
    public void RequestPermission(PermissionMediaType type, Action permissionCallback)
    {
        _permissionCallback -= permissionCallback;
        _permissionCallback += permissionCallback;
        RequestPermission(type, SceneObject.Name, nameof(TriggerPermissionCallback));
    }

    /// <summary>Called by the system after the player's answer, which <see cref="GetDeviceStatus"/> then reads.</summary>
    public void TriggerPermissionCallback() => _permissionCallback?.Invoke();
}
