namespace Roded.Gameplay.Tracks;

/// <summary>Measures that all tracks have in common, in metres.</summary>
public static class TrackConfig
{
    /// <summary>How much of a path one segment covers.</summary>
    public static float GetSegmentDistancePerUnit() => 0.25f;

    public static float GetSegmentBoundsPadding() => 0.05f;
}
