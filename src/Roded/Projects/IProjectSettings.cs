namespace Roded.Projects;

/// <summary>Who the game is for the maker's servers.</summary>
public interface IProjectSettings
{
    string ProjectShortCode { get; }
}
