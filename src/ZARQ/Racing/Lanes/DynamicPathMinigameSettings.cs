using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Minigames;

/// <summary>What counts on a way that is laid while one rides along it.</summary>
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

    /// <summary>One after the other, as long as things are picked up in quick succession.</summary>
    [Authored]
    protected List<string> m_SFXCollectible = [];

    /// <summary>Which comes next.</summary>
    [Authored]
    protected int m_SFXIndex;

    public float PlayerSpeed => m_PlayerSpeed;

    public int ScorePerCollectible => m_ScorePerCollectible;

    public int ScorePerGoldenCollectible => m_ScorePerGoldenCollectible;

    public int CompletionScore => m_CompletionScore;

    /// <summary>Goes on to the next; the last one stays.</summary>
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

    /// <summary>Nothing was picked up for a while.</summary>
    public void BeginCollectibleSFX() => m_SFXIndex = 0;
}
