using System;

namespace Roded.Hardware;

/// <summary>Whether the game may use the camera and the microphone.</summary>
public interface IPermissionsService
{
    /// <summary>The player has answered; ask <see cref="IsAllowed"/> what.</summary>
    event Action<Permission> Updated;

    Permission Camera { get; }

    Permission Microphone { get; }

    bool IsAllowed(Permission permission);

    /// <summary>Lets the system ask, unless it is allowed already.</summary>
    void Request(Permission permission);
}
