namespace Roded.Debugging;

/// <summary>Whether the framework runs for its developers; players' builds leave it off.</summary>
public static class BuildInfo
{
    public static bool IsDevelopmentBuild { get; set; }
}
