using Engine.Objects;
using Roded.Initialization;
using Roded.Projects.Assets;

namespace Roded.Projects;

/// <summary>The settings of the project that is running.</summary>
public static class RodedProjectSettings
{
    /// <summary>Null when the framework's settings hold none.</summary>
    [AliveOrNull]
    public static IProjectSettings Settings => FrameworkSettings.Instance?.Get<ProjectSettingsAsset>();

    public static string ProjectShortCode => Settings.ProjectShortCode;
}
