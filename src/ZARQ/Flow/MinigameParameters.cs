using System.Collections.Generic;
using Roded.Flow;
using ZARQ.Missions;
using Keys = ZARQ.Flow.FlowConstants.FlowParameters;

namespace ZARQ.Flow;

/// <summary>The parameters of a minigame.</summary>
public sealed class MinigameParameters(Dictionary<string, object> table) : ViewParameters(table)
{
    /// <summary>The mission that it is played for.</summary>
    public HeroMissionData HeroMissionData { get => Find<HeroMissionData>(Keys.HERO_MISSION_DATA_PARAMETER_NAME); set => Set(Keys.HERO_MISSION_DATA_PARAMETER_NAME, value); }
}
