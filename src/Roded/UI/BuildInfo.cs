namespace Roded.UI;

public static class BuildInfo
{
    /// <summary>Whether the kit shows the framework's own brand.</summary>
    public static bool IsRodedGames => false;
}
