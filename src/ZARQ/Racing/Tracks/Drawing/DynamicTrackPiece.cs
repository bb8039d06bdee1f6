namespace Roded.Gameplay.Tracks.TrackRendering;

/// <summary>A piece of a track that draws itself.</summary>
public class DynamicTrackPiece : TrackPiece;
