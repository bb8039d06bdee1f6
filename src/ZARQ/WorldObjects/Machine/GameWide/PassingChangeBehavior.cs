using System;
using Roded.Patterns;

namespace ZARQ.WorldObjects;

/// <summary>
/// Changes something for the whole game, also beyond its state: until another behaviour of its kind in the same object
/// changes it back. Should the object begin anew or go before that, it is put back then.
/// </summary>
public abstract class PassingChangeBehavior : WorldObjectBehavior
{
    private bool m_IsChanged;
    private Holds m_Held;

    public override void Dispose()
    {
        Undo();
        base.Dispose();
    }

    /// <summary>Takes back the changes of this behaviour.</summary>
    internal void Undo()
    {
        if (m_IsChanged)
        {
            m_IsChanged = false;
            PutBack();
        }
    }

    /// <summary>Takes or gives back a hold that other objects may have as well.</summary>
    protected void SetHeld(Holds what, bool isHeld)
    {
        if (isHeld)
        {
            (m_IsChanged, m_Held) = (true, what);
            what?.Take(this);
        }
        else
        {
            UndoAll();
        }
    }

    /// <summary>Takes back what the behaviours of its kind in the same object have changed.</summary>
    protected void UndoAll() => ForAllOfItsKind(static one => one.Undo());

    /// <summary>Remembers whether it has to be put back.</summary>
    protected void SetChanged(bool isChanged)
    {
        if (isChanged)
        {
            m_IsChanged = true;
        }
        else
        {
            ForAllOfItsKind(static one => one.m_IsChanged = false);
        }
    }

    protected virtual void PutBack()
    {
        m_Held?.GiveBack(this);
        m_Held = null;
    }

    // A state that is over changes nothing back that the next one has begun with.
    private void ForAllOfItsKind(Action<PassingChangeBehavior> action)
    {
        var isOver = !IsOnSameState;
        foreach (var one in IfAlive(m_Context)?.GetBehaviours<PassingChangeBehavior>() ?? [])
        {
            if (one.GetType() == GetType() && !(isOver && one.IsOnSameState))
            {
                action(one);
            }
        }
    }
}
