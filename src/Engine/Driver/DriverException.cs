using System;

namespace Engine.Driver;

/// <summary>A command that can't be executed. The message tells the user why.</summary>
internal sealed class DriverException(string message, bool isAboutPicture = false) : Exception(message)
{
    /// <summary>A description of the current picture helps to understand the mistake.</summary>
    public bool IsAboutPicture => isAboutPicture;
}
