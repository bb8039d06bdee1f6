using System;

namespace Engine.Driver;

/// <summary>A command that can't be done. The message tells whoever steers the game why.</summary>
internal sealed class DriverException(string message, bool isAboutPicture = false) : Exception(message)
{
    /// <summary>It helps to know what is in the picture instead.</summary>
    public bool IsAboutPicture => isAboutPicture;
}
