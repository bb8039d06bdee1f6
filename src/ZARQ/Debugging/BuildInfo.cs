namespace Roded.QXV.Debugging;

/// <summary>Whether this is a build for the game's own developers.</summary>
public static class BuildInfo
{
    public static bool IsDevelopmentBuild { get; set; }
}
