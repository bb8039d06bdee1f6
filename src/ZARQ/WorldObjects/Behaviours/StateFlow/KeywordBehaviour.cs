using Engine.Objects;
using Roded.Saving;

namespace ZARQ.WorldObjects;

/// <summary>Chooses the next state by a word in the saves, and changes that word.</summary>
public class KeywordBehaviour : WorldObjectBehavior
{
    [Authored]
    protected string m_SaveKey = "";

    [Authored]
    protected bool m_SetKeyValueOnEnd = true;

    [Authored]
    protected bool m_NewKeyValue;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnKeyTrue;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnKeyFalse;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var isSet = SaveManager.Instance.Load(m_SaveKey, false);
        IfAlive(isSet && Alive(m_BehaviourToTriggerOnKeyTrue) ? m_BehaviourToTriggerOnKeyTrue : m_BehaviourToTriggerOnKeyFalse)?.TriggerBehavior();
        if (m_SetKeyValueOnEnd)
        {
            SaveManager.Instance.Save(m_SaveKey, m_NewKeyValue);
        }
    }
}
