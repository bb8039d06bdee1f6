using System;

namespace Engine.Device;

/// <summary>The machine lacks something the game can't start without. The message is one sentence for the player.</summary>
public sealed class DeviceException(string message) : Exception(message)
{
    /// <summary>The game can't start because it is running already.</summary>
    public bool IsRunning { get; init; }
}
