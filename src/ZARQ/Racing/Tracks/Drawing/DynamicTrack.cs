using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.TrackRendering;

/// <summary>A track and the pieces of which it is made.</summary>
public class DynamicTrack : SceneComponent
{
    public const string HdMeshSuffix = "HD";
    public const string SdMeshSuffix = "SD";

    [Authored]
    private List<DynamicTrackPiece> _trackPieces = [];

    public List<DynamicTrackPiece> TrackPieces => _trackPieces;

    /// <summary>Finds those below it.</summary>
    public void Populate()
    {
        _trackPieces.Clear();
        _trackPieces.AddRange(GetComponentsInChildren<DynamicTrackPiece>());
    }
}
