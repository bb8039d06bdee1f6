/*
 * Answers for the camera and the microphone by turning their ids into media types and asking
 * Permissions about those. A permission with another id is never allowed, and a request for it
 * does nothing. Updated is raised when Permissions passes on an answer.
 */
using System;
using Engine.Objects;

namespace Roded.Hardware;

public sealed class PermissionsService : IPermissionsService
{
    private readonly Permission _camera = new("Permission.Camera");
    private readonly Permission _microphone = new("Permission.Microphone");

    public event Action<Permission> Updated;

    public Permission Camera => _camera;

    public Permission Microphone => _microphone;

    public bool IsAllowed(Permission permission)
    {
        ArgumentNullException.ThrowIfNull(permission);
        return GetMediaType(permission) is { } type && IsGranted(type);
    }

    public void Request(Permission permission)
    {
        ArgumentNullException.ThrowIfNull(permission);
        if (GetMediaType(permission) is { } type && !IsGranted(type))
        {
            // One handler for each type lets Permissions keep it only once. Once both types have
            // been requested, any answer calls both handlers, so Updated may also name the
            // permission that wasn't asked about.
            Permissions.Instance?.RequestPermission(type, type == PermissionMediaType.Camera ? OnCameraAnswered : OnMicrophoneAnswered);
        }
    }

    private static bool IsGranted(PermissionMediaType type) => Permissions.GetDeviceStatus(type) == PermissionStatusType.Granted;

    // Permissions with the same id are the same, even if they are different objects.
    private PermissionMediaType? GetMediaType(Permission permission)
        => permission.ID == _camera.ID ? PermissionMediaType.Camera
            : permission.ID == _microphone.ID ? PermissionMediaType.Mic
            : null;

    private void OnCameraAnswered() => Guard.Raise(Updated, _camera);

    private void OnMicrophoneAnswered() => Guard.Raise(Updated, _microphone);
}
