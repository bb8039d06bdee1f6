using System;
using Engine.Device;

namespace Roded.Platforms;

/// <summary>Describes the operating system, and calls functions of it.</summary>
public interface IPlatformService
{
    OperatingSystemFamily Family { get; }

    /// <summary>The system's own description of itself.</summary>
    string Name { get; }

    RuntimePlatform Type { get; }

    IUriHandler UriHandler { get; }

    /// <summary>Null when the system does not tell one.</summary>
    Version Version { get; }

    INativeDialog CreateNativeDialog();

    INativeSpinner CreateNativeSpinner();

    /// <summary>Whether the system has another app of that identifier.</summary>
    bool IsInstalled(string id);

    /// <summary>Writes to the system's log.</summary>
    void LogNative(string tag, string message);
}
