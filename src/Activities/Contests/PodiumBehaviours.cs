using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Waits for a pup, which hops onto its podium; then it goes on.</summary>
public class PodiumEntranceBehaviour : StageEntranceBehaviour
{
    private const float HopTime = 0.5f;

    [Authored, Needed]
    private Transform m_CharacterAnchor;

    private TweenSequence m_MoveToAnchorSequence;

    public override Vector3 NavigateToPosition => Alive(m_NavigationLocationOverride) ? m_NavigationLocationOverride.Position : m_CharacterAnchor.Position;

    public override void Dispose()
    {
        Stage.Leave(CurrentWorldObject, Pup);
        base.Dispose();
    }

    public void DestroySequence() => m_MoveToAnchorSequence?.Kill();

    private protected override void Enter(Character pup)
    {
        pup.StopMovement(stopMovementHint: true);
        Stage.Enter(CurrentWorldObject, pup, m_CharacterAnchor);
        m_MoveToAnchorSequence = Stage.Hop(pup.Transform, m_CharacterAnchor, HopTime).OnCompleted(() => CurrentWorldObject?.ForceEndCurrentState());
        AtEnd(DestroySequence);
    }
}

/// <summary>The pup hops off its podium, and is the player's again.</summary>
public class PodiumExitBehaviour : WorldObjectBehavior
{
    private const float HopTime = 0.5f;

    [Authored, Needed]
    private Transform m_CharacterExitAnchor;

    private TweenSequence m_HopsOff;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_HopsOff?.Kill();
        if (Pup is { } pup)
        {
            m_HopsOff = Stage.Hop(pup.Transform, m_CharacterExitAnchor, HopTime).OnCompleted(() => Stage.Leave(CurrentWorldObject, pup));
        }
        CurrentWorldObject?.ForceEndCurrentState();
    }

    public override void Dispose()
    {
        m_HopsOff?.Kill();
        base.Dispose();
    }
}
