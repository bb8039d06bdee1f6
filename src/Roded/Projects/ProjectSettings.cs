/*
 * Keeps the project's short code as serializable content, which ProjectSettingsAsset holds and
 * passes on.
 */
using System;
using Engine.Objects;

namespace Roded.Projects;

[Serializable]
public sealed class ProjectSettings : IProjectSettings
{
    [Authored]
    private string _projectShortCode;

    public string ProjectShortCode
    {
        get => _projectShortCode;
        set => _projectShortCode = value;
    }
}
