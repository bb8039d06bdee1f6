namespace Roded.Gameplay.Tracks;

/// <summary>The framework's build info, under the name that the track classes use.</summary>
public static class BuildInfo
{
    public static bool IsDevelopmentBuild => Roded.Debugging.BuildInfo.IsDevelopmentBuild;
}
