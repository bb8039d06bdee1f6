using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>The same for an animal that others follow.</summary>
public sealed class PigRodeoDetectionBehaviour : WhaleDetectionBehaviour
{
    [Authored]
    private FollowTransformController m_FollowTransformController;

    protected override void Teleport()
    {
        base.Teleport();
        IfAlive(m_FollowTransformController)?.ForceSync();
    }
}
