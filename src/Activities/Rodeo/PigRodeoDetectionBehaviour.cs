using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A place where the animal appears, with those that follow it, when a pup waits there.</summary>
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
