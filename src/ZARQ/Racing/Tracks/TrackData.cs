using System;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>What a tool keeps of a track.</summary>
[Serializable]
public sealed class TrackData
{
    public Transform StartPoint;
}
