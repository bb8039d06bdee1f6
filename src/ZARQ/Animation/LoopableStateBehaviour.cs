using Engine.Motion;

/// <summary>A behaviour of a state that counts its rounds.</summary>
public class LoopableStateBehaviour : AnimatorStateBehaviour
{
    protected int m_LoopCount;
    protected float m_LastNormalizedTime;
    protected bool m_LoopReachedThisUpdate;

    protected virtual void OnLoopReached(Animator animator)
    {
    }

    protected virtual void Enter(Animator animator, AnimatorStateInfo state)
    {
    }

    protected virtual void Update(Animator animator, AnimatorStateInfo state)
    {
    }

    protected virtual void Exit(Animator animator, AnimatorStateInfo state)
    {
    }

    protected sealed override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer) => Enter(animator, state);

    protected sealed override void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer) => Update(animator, state);

    protected sealed override void OnStateExited(Animator animator, AnimatorStateInfo state, int layer) => Exit(animator, state);
}
