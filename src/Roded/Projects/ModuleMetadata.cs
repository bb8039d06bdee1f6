using System;
using Engine.Objects;

namespace Roded.Projects;

/// <summary>The name and versions of a module that is built into the game.</summary>
[Serializable]
public sealed class ModuleMetadata
{
    [Authored]
    private string _name;

    [Authored]
    private SerializableVersion _sdkVersion;

    [Authored]
    private SerializableVersion _version;

    public ModuleMetadata(string name, SerializableVersion version, SerializableVersion sdkVersion)
    {
        _name = name;
        _version = version;
        _sdkVersion = sdkVersion;
    }

    // For content.
    private ModuleMetadata()
    {
    }

    public string Name => _name;

    /// <summary>Of the foreign library that the module wraps, if it wraps one.</summary>
    public SerializableVersion SdkVersion => _sdkVersion;

    public SerializableVersion Version => _version;
}
