using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Characters.Animation;

/// <summary>Chooses the next animation by chance.</summary>
public class RandomAnimationSelector : AnimatorStateBehaviour
{
    [Authored]
    private List<string> m_TriggerNames = [];

    protected override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer) => Trigger(animator);

    protected override void OnMachineEntered(Animator animator, int pathHash) => Trigger(animator);

    protected virtual string GetRandomTrigger() => m_TriggerNames.GetRandomValue("");

    private void Trigger(Animator animator)
    {
        if (GetRandomTrigger() is { Length: > 0 } trigger)
        {
            animator.SetTrigger(trigger);
        }
    }
}
