using Engine;
using Engine.Motion;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.Characters.Animation;

/// <summary>Lets a state look a little different each time.</summary>
public class RandomFloatParameterSelector : AnimatorStateBehaviour
{
    /// <summary>The behaviour belongs to a group of states instead of one state.</summary>
    [Authored]
    private bool m_IsSubStateMachine;

    [Authored]
    private string m_ParameterName = "";

    [Authored]
    private MinMaxFloat m_ParameterRange;

    protected override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (!m_IsSubStateMachine)
        {
            animator.SetFloat(m_ParameterName, m_ParameterRange.GetRandomValue());
        }
    }

    protected override void OnMachineEntered(Animator animator, int pathHash)
    {
        if (!m_IsSubStateMachine)
        {
            EngineLog.Error("[ParameterSelector] This object is a state machine, should have m_IsSubStateMachine checked offline!", animator.SceneObject);
            m_IsSubStateMachine = true;
        }
        animator.SetFloat(m_ParameterName, m_ParameterRange.GetRandomValue());
    }
}
