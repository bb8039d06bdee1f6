namespace Roded.Downloads;

public static class BuildInfo
{
    /// <summary>Lets developers see what is fetched.</summary>
    public static bool IsDevelopmentBuild => Debugging.BuildInfo.IsDevelopmentBuild;
}
