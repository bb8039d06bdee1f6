namespace Roded.AgeGates;

public static class BuildInfo
{
    /// <summary>Lets developers see the answers and type them.</summary>
    public static bool IsDevelopmentBuild => Debugging.BuildInfo.IsDevelopmentBuild;
}
