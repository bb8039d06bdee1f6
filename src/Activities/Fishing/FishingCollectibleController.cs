using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>A hook that catches valuable things when it touches them. They hang on it until the state is over in which it is pulled up.</summary>
public class FishingCollectibleController : WorldObjectBaseController
{
    private const int MAX_FAIL_ATTEMPTS = 4;
    private const float TIME_TO_TRIGGER_END = 32.5f;

    [Authored]
    protected EggSpawnerController m_SpawnerController;

    [Authored, Needed]
    protected Transform m_PickupAnchor;

    [Authored]
    protected string m_InitialStateID = "IdleState";

    /// <summary>The state in which the player may let down the hook.</summary>
    [Authored]
    protected string m_GameplayStateID = "GameplayState";

    [Authored]
    protected string m_GameEndStateID = "GameEndState";

    [Authored, Needed]
    protected WorldObjectState m_SuccessfullyCaughtState;

    protected WorldObject m_AttachedObject;
    protected int m_FailAttempts;

    protected override void OnStateBegin(string state)
    {
        if (state == m_GameplayStateID)
        {
            OnReady(_worldObject.Context.PreviousStateId);
        }
        else if (state == m_GameEndStateID && Alive(m_AttachedObject))
        {
            m_AttachedObject = null;
            foreach (var caught in m_PickupAnchor.Children)
            {
                Destroy(caught.SceneObject);
            }
        }
    }

    protected override void OnTriggerEntered(Contact contact)
    {
        if (Alive(m_AttachedObject) || !Alive(_worldObject) || contact.Other.SceneObject.GetComponentInChildren<WorldObject>() is not { } caught || !caught.HasTag(eWorldObjectTag.HIGHSCORE_COLLECTIBLE))
        {
            return;
        }
        contact.Other.ComponentEnabled = false;
        m_AttachedObject = caught;
        _worldObject.Context.SetState(m_SuccessfullyCaughtState);
        caught.Transform.SetParent(m_PickupAnchor, keepWorldPose: false);
        caught.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        caught.ForceEndCurrentState();
    }

    // The previous state tells whether anything was caught.
    private void OnReady(string previous)
    {
        if (previous == m_InitialStateID)
        {
            m_FailAttempts = 0;
            IfAlive(m_SpawnerController)?.EnableGameStarted(TIME_TO_TRIGGER_END);
        }
        else if (previous == m_SuccessfullyCaughtState.StateId && Alive(m_AttachedObject))
        {
            m_FailAttempts = 0;
            m_AttachedObject.ForceEndCurrentState();
            m_AttachedObject = null;
        }
        else if (++m_FailAttempts >= MAX_FAIL_ATTEMPTS)
        {
            m_FailAttempts = 0;
            IfAlive(m_SpawnerController)?.EnableCatchUpMechanic();
        }
    }
}
