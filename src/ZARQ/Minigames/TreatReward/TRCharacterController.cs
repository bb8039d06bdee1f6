using System;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.TreatReward;

/// <summary>The pup that eats: it snaps when it is told to, and says when its teeth meet.</summary>
public class TRCharacterController : SceneComponent, IDisposable
{
    private const string Bite = "Bite";
    private const string LickLips = "LickLips";
    private const string Happy = "Happy";

    [Authored, Needed]
    protected AnimationController m_AnimationController;

    private bool m_IsInBitingState;
    private Action m_OnBiteTriggered;
    private Action m_OnLick;

    public event Action OnBiteTriggered { add => Handlers.AddOnce(ref m_OnBiteTriggered, value); remove => m_OnBiteTriggered -= value; }

    public event Action OnLick { add => Handlers.AddOnce(ref m_OnLick, value); remove => m_OnLick -= value; }

    public void Initialize()
    {
        m_AnimationController.Initialize(null);
        m_AnimationController.OnAnimationEntered += OnAnimationStateEntered;
        m_AnimationController.OnAnimationProgressionReached += OnAnimationCallbackTriggered;
        SetHappyStatus(false);
    }

    public virtual void Dispose()
    {
        (m_OnBiteTriggered, m_OnLick) = (null, null);
        m_AnimationController.Dispose();
    }

    /// <summary>Each tap is a bite, even if it comes before the last bite's animation has ended.</summary>
    public void PlayBiteAnimation()
    {
        if (m_IsInBitingState)
        {
            Guard.Raise(m_OnBiteTriggered);
        }
        m_AnimationController.SetTrigger(Bite);
    }

    public void SetHappyStatus(bool isHappy) => m_AnimationController.SetBool(Happy, isHappy);

    private void OnAnimationStateEntered(string stateID) => m_IsInBitingState |= stateID == Bite;

    private void OnAnimationCallbackTriggered(string stateID, string callbackID, float normalizedTime)
    {
        switch (callbackID)
        {
            case Bite:
                m_IsInBitingState = false;
                Guard.Raise(m_OnBiteTriggered);
                break;
            case LickLips:
                Guard.Raise(m_OnLick);
                break;
        }
    }
}
