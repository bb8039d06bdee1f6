using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Goes one way or another by a word in the save, and changes it.</summary>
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
}
