using System;

namespace Roded.Gameplay.Tracks;

/// <summary>Which way a button opens and closes.</summary>
[Serializable]
public sealed class TrackHandlerLinker
{
    public TrackHandlerButton Button;
    public TrackPath Path;
}
