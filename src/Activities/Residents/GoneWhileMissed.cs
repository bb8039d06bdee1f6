using Engine.Numbers;
using Engine.Objects;
using ZARQ.NPC;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>What a resident wears is gone as long as he misses it, and until it is home and nobody looks.</summary>
public sealed class GoneWhileMissed : SceneComponent
{
    [Authored]
    private eNPCMissionGoalType m_MissionGoalType;

    /// <summary>The bone that holds it.</summary>
    [Authored, Needed]
    private Transform m_Bone;

    private bool m_IsGone;

    protected override void OnLateFrame()
    {
        var isGone = Locator.Get<NPCMissionService>()?.CurrentMissionGoal == m_MissionGoalType || Locator.Get<WorldObjectService>()?.GetNPCMissionGoal(m_MissionGoalType) is { };
        if (isGone || m_IsGone)
        {
            // His moves may have brought it back.
            m_Bone.LocalScale = isGone ? Vector3.Zero : Vector3.One;
        }
        m_IsGone = isGone;
    }
}
