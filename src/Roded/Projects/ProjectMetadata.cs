using System;
using Engine.Objects;
using Roded.Attributes;
using Roded.Patterns.Singleton;

namespace Roded.Projects;

/// <summary>Which modules, in which versions, this game was built from.</summary>
[ResourcePath("Metadata/ProjectMetadata")]
public sealed class ProjectMetadata : ScriptableSingleton<ProjectMetadata>
{
    [Authored]
    private ModuleMetadata[] _modulesMetadata = [];

    public ModuleMetadata[] ModulesMetadata
    {
        set => _modulesMetadata = value;
    }

    /// <summary>Letter case doesn't count. Null when there is no such module.</summary>
    public ModuleMetadata GetModuleMetadata(string name)
    {
        if (string.IsNullOrEmpty(name))
        {
            throw new ArgumentException("Parameter \"name\" is null or empty.");
        }
        return Array.Find(_modulesMetadata ?? [], module => string.Equals(module?.Name, name, StringComparison.OrdinalIgnoreCase));
    }
}
