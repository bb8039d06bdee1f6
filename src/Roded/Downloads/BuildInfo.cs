namespace Roded.Downloads;

public static class BuildInfo
{
    /// <summary>Whether developers see the downloads.</summary>
    public static bool IsDevelopmentBuild => Debugging.BuildInfo.IsDevelopmentBuild;
}
