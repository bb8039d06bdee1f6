using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Characters.Animation;

/// <summary>Lets a pup that has waited for long do something special.</summary>
public class IdleAnimUpdater : CharacterAnimationUpdater
{
    [Authored]
    private string m_SpecialIdleTriggerName = "";

    [Authored]
    private float m_AnimTriggerTimer = 10;

    // Idle time adds up: going somewhere in between doesn't start it anew.
    private ManualUpdateTimer m_SpecialIdleTimer;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_SpecialIdleTimer = new ManualUpdateTimer(m_AnimTriggerTimer);
        m_SpecialIdleTimer.OnDone = OnSpecialIdle;
    }

    public override void UpdateAnimation(float deltaTime)
    {
        if (m_Character.CurrentStateID != eCharacterStateID.IDLE)
        {
            return;
        }
        if (!m_SpecialIdleTimer.IsStarted)
        {
            m_SpecialIdleTimer.Start();
        }
        m_SpecialIdleTimer.UpdateTimer(deltaTime);
    }

    private void OnSpecialIdle()
    {
        if (Alive(m_Animator) && m_SpecialIdleTriggerName.Length > 0)
        {
            m_Animator.SetTrigger(m_SpecialIdleTriggerName);
            m_SpecialIdleTimer.Start();
        }
    }
}
