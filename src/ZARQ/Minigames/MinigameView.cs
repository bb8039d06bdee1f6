using ZARQ.GameScene;
using ZARQ.Missions;

namespace ZARQ.Minigames;

/// <summary>The view of a minigame.</summary>
public class MinigameView : GameSceneView
{
    protected HeroMissionData m_HeroMissionData;

    /// <summary>The mission it is played for; null when there is none.</summary>
    public HeroMissionData HeroMissionData => m_HeroMissionData;
}
