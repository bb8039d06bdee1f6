namespace Roded.Projects;

/// <summary>The game's names on our servers.</summary>
public interface IProjectSettings
{
    string ProjectShortCode { get; }
}
