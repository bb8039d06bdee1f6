using Engine.Objects;
using Roded.Initialization;

namespace Roded.Projects.Assets;

/// <summary>Holds the project's settings among those of the modules.</summary>
public sealed class ProjectSettingsAsset : ModuleSettings, IProjectSettings
{
    [Authored]
    private ProjectSettings _settings = new();

    public string ProjectShortCode => _settings?.ProjectShortCode;
}
