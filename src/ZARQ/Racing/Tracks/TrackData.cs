using System;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>The data of a track that an editor tool saves.</summary>
[Serializable]
public sealed class TrackData
{
    public Transform StartPoint;
}
