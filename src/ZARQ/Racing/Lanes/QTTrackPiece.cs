using Roded.Gameplay.Tracks;

namespace ZARQ.Racing;

/// <summary>A piece of the game's own tracks.</summary>
public sealed class QTTrackPiece : TrackPiece;
