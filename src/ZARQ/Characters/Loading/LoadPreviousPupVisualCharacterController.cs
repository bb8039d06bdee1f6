using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Lets the pup that was played before be seen on the one that carries it.</summary>
public class LoadPreviousPupVisualCharacterController : BaseCharacterController, ICharacterNotification
{
    [Authored]
    protected Transform m_LoadAnchor;

    /// <summary>Moved while nobody is carried.</summary>
    [Authored]
    protected Animator m_DummyAnimator;

    /// <summary>Which of the form's animators moves the carried pup.</summary>
    [Authored]
    protected int m_AnimatorIndex;

    public void OnCurrentCharacterChanged(Character newCurrentCharacter)
    {
    }
}
