using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;

namespace ZARQ.Minigames.YOLF;

/// <summary>Lights a dot for each hen that has come home, and praises the player for the fifth and the tenth.</summary>
public sealed class ChickenCounter : SceneComponent
{
    public const int FIRST_VO_COUNT = 5;
    public const int SECOND_VO_COUNT = 10;

    private const string FirstPraise = "KESTAN_REACTIONS_ENCOURAGEMENT_C";
    private const string SecondPraise = "KESTAN_REACTIONS_ENCOURAGEMENT_D";
    private const string DotSound = "ZARQ_UI_MissionDots";
    private const string LastDotSound = "ZARQ_UI_LastMissionDot";

    [Authored]
    private List<TimelinePlayer> m_ChickenDotTimelines = [];

    private int m_ChickenCount;
    private int m_DotCount;

    /// <summary>As many as there are hens; the others are put away.</summary>
    public void SetDotCount(int count)
    {
        for (var i = 0; i < m_ChickenDotTimelines.Count; i++)
        {
            m_ChickenDotTimelines[i].SceneObject.SetActive(i < count);
        }
        m_DotCount = Math.Min(count, m_ChickenDotTimelines.Count);
    }

    /// <summary>Counts one more hen. Returns true when all are home.</summary>
    public bool UpdateCounter()
    {
        if (m_ChickenCount < m_DotCount)
        {
            m_ChickenDotTimelines[m_ChickenCount++].Play();
            if (m_ChickenCount is FIRST_VO_COUNT or SECOND_VO_COUNT)
            {
                VOController.PlayVoiceOver(m_ChickenCount == FIRST_VO_COUNT ? FirstPraise : SecondPraise);
            }
        }
        var isLast = m_ChickenCount == m_DotCount;
        AudioManager.Existing?.PlaySFX(isLast ? LastDotSound : DotSound);
        return isLast;
    }
}
