using Engine.Motion;

/// <summary>A behaviour of a state that counts its rounds.</summary>
public class LoopableStateBehaviour : AnimatorStateBehaviour
{
    /// <summary>Whole rounds that are over.</summary>
    protected int m_LoopCount;

    protected float m_LastNormalizedTime;

    /// <summary>A new round of a looping state has just begun.</summary>
    protected bool m_LoopReachedThisUpdate;

    protected virtual void OnLoopReached(Animator animator)
    {
    }

    protected virtual void Enter(Animator animator, AnimatorStateInfo state)
        => (m_LastNormalizedTime, m_LoopCount, m_LoopReachedThisUpdate) = (state.NormalizedTime, 0, false);

    protected virtual void Update(Animator animator, AnimatorStateInfo state)
    {
        m_LoopCount = (int)state.NormalizedTime;
        var time = state.NormalizedTime - m_LoopCount;
        m_LoopReachedThisUpdate = state.IsLooping && m_LastNormalizedTime > time;
        m_LastNormalizedTime = time;
        if (m_LoopReachedThisUpdate)
        {
            OnLoopReached(animator);
        }
    }

    protected virtual void Exit(Animator animator, AnimatorStateInfo state)
    {
    }

    protected sealed override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer) => Enter(animator, state);

    protected sealed override void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer) => Update(animator, state);

    protected sealed override void OnStateExited(Animator animator, AnimatorStateInfo state, int layer) => Exit(animator, state);
}
