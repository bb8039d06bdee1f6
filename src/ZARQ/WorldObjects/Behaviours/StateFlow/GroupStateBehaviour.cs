using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Puts all things below an object into one state while its own lasts, and into another afterwards, such as the animals that hide in a game.</summary>
public class GroupStateBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    protected Transform m_Group;

    [Authored]
    protected string m_StateId = "";

    [Authored]
    protected string m_StateIdAfterwards = "";

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        PutAll(m_StateId);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        PutAll(m_StateIdAfterwards);
    }

    // Things of the group without a state of this name stay as they are.
    private void PutAll(string stateId)
    {
        foreach (var thing in IfAlive(m_Group)?.GetComponentsInChildren<WorldObject>() ?? [])
        {
            // An object that isn't initialized yet begins in this state.
            if (thing.Context?.GetState(stateId) is WorldObjectState state)
            {
                thing.SetInitialState(state);
            }
        }
    }
}
