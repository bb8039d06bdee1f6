using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Changes to the pup that can do the work, before it sets off.</summary>
public class CharacterSwapBehaviour : WorldObjectTouchableBehavior, ICharacterNotification
{
    [Authored]
    protected WorldObjectBehavior m_ToTriggerOnCharacterChange;

    /// <summary>Waits for the right pup, and is then tapped for it.</summary>
    [Authored]
    protected NavigateToBehaviour m_NavigateToBehaviourToTriggerOnCharacterChange;

    [Authored]
    protected bool m_TriggerOnTap = true;

    private readonly CharacterSummoner m_Summoner;

    public CharacterSwapBehaviour() => m_Summoner = new CharacterSummoner(this);

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        if (m_TriggerOnTap)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        TryProcessBehaviour();
    }

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
        if (m_Summoner.IsReady(newCharacter))
        {
            OnRightCharacter();
        }
    }

    protected virtual void TryProcessBehaviour()
    {
        if (MustTouchWait())
        {
            return;
        }
        IfAlive(m_NavigateToBehaviourToTriggerOnCharacterChange)?.WaitForCharacterSwap = true;
        if (CharacterSummoner.IsCurrentCharacterValid(CurrentWorldObject))
        {
            OnRightCharacter();
        }
        else
        {
            AtEnd(m_Summoner.StopWaiting);
            m_Summoner.Summon(CurrentWorldObject);
        }
    }

    private void OnRightCharacter()
    {
        IfAlive(m_ToTriggerOnCharacterChange)?.TriggerBehavior();
        if (Alive(m_NavigateToBehaviourToTriggerOnCharacterChange))
        {
            m_NavigateToBehaviourToTriggerOnCharacterChange.WaitForCharacterSwap = false;
            m_NavigateToBehaviourToTriggerOnCharacterChange.OnTouchTapped();
        }
    }
}
