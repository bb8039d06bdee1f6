namespace Roded.QXV.Debugging;

/// <summary>The framework's build info, under the game's own name.</summary>
public static class BuildInfo
{
    public static bool IsDevelopmentBuild => Roded.Debugging.BuildInfo.IsDevelopmentBuild;
}
