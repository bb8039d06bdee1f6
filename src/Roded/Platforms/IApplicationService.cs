namespace Roded.Platforms;

/// <summary>The game as the system knows it.</summary>
public interface IApplicationService
{
    string Name { get; }

    /// <summary>The number of the build, "0" when it has none.</summary>
    string Revision { get; }

    IStreamingAssets StreamingAssets { get; }

    string Version { get; }
}
