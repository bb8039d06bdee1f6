namespace Roded.Gameplay.Tracks;

/// <summary>What the tracks ask; the framework's own answer holds for them too.</summary>
public static class BuildInfo
{
    public static bool IsDevelopmentBuild => Roded.Debugging.BuildInfo.IsDevelopmentBuild;
}
