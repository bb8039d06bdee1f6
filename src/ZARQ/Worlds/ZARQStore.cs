namespace ZARQ.Worlds;

/// <summary>Which packs of content there are.</summary>
public static class ZARQStore
{
    /// <summary>Lets developers play what isn't out yet.</summary>
    public static bool AreUnreleasedPacksActive { get; set; }
}
