using System;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Racing;

namespace ZARQ.WorldObjects;

/// <summary>
/// Keeps the opponent of a race in sight: one that gets away waits, one that falls behind has another level for as long. Who wins is
/// still open then.
/// </summary>
public sealed class RivalPaceController : WorldObjectBaseController
{
    /// <summary>How much faster than the player it may be for each metre that it is nearer than <see cref="m_Farthest"/>.</summary>
    private const float EASE = 1.5f;

    /// <summary>Part of the race after which nobody catches up any more.</summary>
    private const float LAST_STRETCH = 0.92f;

    // In metres along the track. Nearer than the first it rides as it can.
    [Authored]
    private float m_Near = 3;

    [Authored]
    private float m_Farthest = 7;

    /// <summary>One that falls behind rides by this row of the difficulties.</summary>
    [Authored]
    private int m_HurriesAsLevel = 4;

    private CharacterRaceController m_Player;
    private CharacterRaceController m_Rival;
    private RacePath m_Path;
    private float m_Length;
    private int m_OwnLevel;
    private bool m_Hurries;

    /// <summary>How far the opponent is ahead, in metres of the player's lane: the inner one is shorter.</summary>
    public float Lead => Alive(m_Player) && Alive(m_Rival) && IfAlive(m_Path) is { LeftTrackPathLength: > 0, RightTrackPathLength: > 0 } path
        ? m_Rival.Vehicle.TraveledDistance * path.LeftTrackPathLength / path.RightTrackPathLength - m_Player.Vehicle.TraveledDistance : 0;

    public override void Dispose()
    {
        End();
        base.Dispose();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (!Alive(m_Player) || !Alive(m_Rival) || !m_Player.IsRacingActive || !m_Rival.IsRacingActive || m_Player.CurrentStateID == eTrackMovementStateID.RACE_START)
        {
            return;
        }
        var lead = Lead;
        if (lead > m_Near)
        {
            m_Rival.HoldBack(MathF.Max(0, m_Player.CurrentVelocity + (m_Farthest - lead) * EASE), deltaTime);
        }
        else if (!m_Hurries)
        {
            // One that has just caught up stays beside the player, instead of shooting past.
            m_Rival.HoldBack(MathF.Max(m_Player.CurrentVelocity, m_Rival.MaxVelocity), deltaTime);
        }
        // Not to and fro at each metre, and whoever is ahead in the end has earned it.
        var hurries = lead < (m_Hurries ? 0 : -m_Near) && m_Player.Vehicle.TraveledDistance < m_Length * LAST_STRETCH;
        if (hurries != m_Hurries)
        {
            m_Hurries = hurries;
            m_Rival.SetAIDifficulty(hurries ? m_HurriesAsLevel : m_OwnLevel);
        }
    }

    /// <summary>From now on, until <see cref="End"/>.</summary>
    /// <param name="laps">How often they go along the path.</param>
    public void Begin(CharacterRaceController player, CharacterRaceController rival, RacePath path, int laps)
    {
        (m_Player, m_Rival, m_Path) = (player, rival, path);
        (m_Length, m_OwnLevel, m_Hurries) = (path.LeftTrackPathLength * laps, rival.AIDifficulty, false);
    }

    public void End() => (m_Player, m_Rival, m_Path) = (null, null, null);
}
