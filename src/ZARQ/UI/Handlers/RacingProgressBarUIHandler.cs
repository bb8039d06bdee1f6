using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.UI.Components.Text;
using ZARQ.Characters;

namespace ZARQ.UI;

/// <summary>Shows the progress of both racers, the laps, and which racer leads.</summary>
public sealed class RacingProgressBarUIHandler : UIHandler
{
    private const string FIRST_PLACE = "1";
    private const string SECOND_PLACE = "2";

    /// <summary>So near to each other they are level, and the player is first.</summary>
    private const float LEVEL = 0.0001f;

    [Authored, Needed]
    private Transform m_BarTop;

    [Authored, Needed]
    private Transform m_BarBottom;

    [Authored, Needed]
    private BoundedText m_PlayerPosition;

    /// <summary>Copied for each lap but the last.</summary>
    [Authored, Needed]
    private SceneObject m_LapsLine;

    /// <summary>The player's first.</summary>
    [Authored]
    private List<RacingPositionBar> m_PositionBars = [];

    private readonly List<SceneObject> m_LapLines = [];

    public override void Dispose()
    {
        base.Dispose();
        RemoveLapLines();
    }

    public void SetupCharacters(CharacterID player, CharacterID ai)
    {
        m_PositionBars[0].SetCharacterIcon(player);
        m_PositionBars[1].SetCharacterIcon(ai);
    }

    public void SetupLapCount(int lapCount)
    {
        RemoveLapLines();
        m_LapsLine.SetActive(true);
        for (var i = 1; i < lapCount; i++)
        {
            var line = Instantiate(m_LapsLine, m_LapsLine.Transform.Parent);
            line.Transform.Position = Vector3.Lerp(m_BarBottom.Position, m_BarTop.Position, (float)i / lapCount);
            m_LapLines.Add(line);
        }
        m_LapsLine.SetActive(false);
    }

    /// <param name="ratio1">The player's.</param>
    /// <param name="ratio2">The opponent's.</param>
    public void SetRaceRatio(float ratio1, float ratio2)
    {
        m_PositionBars[0].SetRaceRatio(ratio1);
        m_PositionBars[1].SetRaceRatio(ratio2);
        var isFirst = ratio1 > ratio2 || MathF.Abs(ratio1 - ratio2) < LEVEL;
        m_PlayerPosition.UpdateText(isFirst ? FIRST_PLACE : SECOND_PLACE);
    }

    private void RemoveLapLines()
    {
        for (var i = m_LapLines.Count - 1; i >= 0; i--)
        {
            Destroy(m_LapLines[i]);
        }
        m_LapLines.Clear();
    }
}
