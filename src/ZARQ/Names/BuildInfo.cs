namespace Roded.QXV.Debugging;

/// <summary>What the game asks; the framework's own answer holds for both.</summary>
public static class BuildInfo
{
    public static bool IsDevelopmentBuild => Roded.Debugging.BuildInfo.IsDevelopmentBuild;
}
