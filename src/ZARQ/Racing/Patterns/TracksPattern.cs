using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.PatternGeneration;

/// <summary>The arrangements for all pieces of track in whose name this one is found.</summary>
[Serializable]
public sealed class TracksPattern
{
    [Authored]
    public string m_Name = "";

    [Authored]
    public List<DifficultyPattern> m_TracksPatterns = [];
}
