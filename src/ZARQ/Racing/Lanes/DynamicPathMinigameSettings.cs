using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Minigames;

/// <summary>Speed, scores and sounds of a game on a track that is laid during the ride.</summary>
public class DynamicPathMinigameSettings : DataAsset
{
    /// <summary>Metres a second.</summary>
    [Authored]
    protected float m_PlayerSpeed;

    [Authored]
    protected int m_ScorePerCollectible;

    [Authored]
    protected int m_ScorePerGoldenCollectible;

    [Authored]
    protected int m_CompletionScore;

    /// <summary>Played in this order while things are picked up in quick succession.</summary>
    [Authored]
    protected List<string> m_SFXCollectible = [];

    /// <summary>The index of the next sound.</summary>
    [Authored]
    protected int m_SFXIndex;

    public float PlayerSpeed => m_PlayerSpeed;

    public int ScorePerCollectible => m_ScorePerCollectible;

    public int ScorePerGoldenCollectible => m_ScorePerGoldenCollectible;

    public int CompletionScore => m_CompletionScore;

    /// <summary>Returns the next sound; after the last one, the last one again.</summary>
    public string TakeCollectibleSFX()
    {
        if (m_SFXCollectible.Count == 0)
        {
            return null;
        }
        var sound = m_SFXCollectible[Math.Clamp(m_SFXIndex, 0, m_SFXCollectible.Count - 1)];
        m_SFXIndex = Math.Min(m_SFXIndex + 1, m_SFXCollectible.Count - 1);
        return sound;
    }

    /// <summary>Starts with the first sound again, after a while without anything picked up.</summary>
    public void BeginCollectibleSFX() => m_SFXIndex = 0;
}
