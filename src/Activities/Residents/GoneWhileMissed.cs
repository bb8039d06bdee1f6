using Engine.Numbers;
using Engine.Objects;
using ZARQ.NPC;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Hides a thing that a resident wears while he misses it. It is back once it was found and nobody sees the place.</summary>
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
