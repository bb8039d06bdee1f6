using System;
using Engine.Device;

namespace Roded.Platforms;

/// <summary>The operating system: what it is, and what only it can do.</summary>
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
