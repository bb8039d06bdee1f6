/*
 * Moves the whale to this place when the current character enters the zone, restarts its path
 * there, and tells the payoff which place was used. The payoff compares this object by reference
 * to choose its anchors and cameras.
 */
using Engine.Objects;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A place where the whale appears when a pup waits for it.</summary>
public class WhaleDetectionBehaviour : WorldObjectBehavior
{
    private const string IDLE_STATE_NAME = "Idle";

    [Authored, Needed]
    private Transform m_WhaleAnchor;

    [Authored, Needed]
    protected WorldObject m_WhaleWorldObject;

    [Authored]
    private WhaleRodeoPayoffBehaviour m_WhaleRodeoPayoffBehaviour;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        // The whale is moved only while it walks about or is in its Idle state, so a ride under
        // way is not torn from its path.
        if (IfAlive(caster)?.Character is { IsCurrentCharacter: true } && Alive(m_WhaleWorldObject) && m_WhaleWorldObject.Context is { } whale
            && (whale.GetBehaviour<RodeoWalkingBehaviour>() is { IsBehaviourActive: true } || whale.CurrentWorldObjectState?.StateId == IDLE_STATE_NAME))
        {
            Teleport();
        }
    }

    protected virtual void Teleport()
    {
        m_WhaleWorldObject.Transform.SetPose(m_WhaleAnchor.Position, m_WhaleAnchor.Rotation);
        // The whale follows its path from there.
        IfAlive(m_WhaleWorldObject.Context?.CurrentWorldObjectState?.GetWorldObjectBehavior<RodeoFollowBezierBehaviour>())?.ActivateBehavior();
        IfAlive(m_WhaleRodeoPayoffBehaviour)?.UpdateCurrentPayoffData(this);
    }
}
