/*
 * Looks up a key in an authored asset and invokes the state event, the state machine event or
 * both, with arguments taken from the layer's current state.
 */
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>Raises events of states when a clip, or a button, calls it with their key.</summary>
public sealed class AnimatorStateEventInvokerBehaviour : SceneComponent
{
    [Authored]
    private Animator _animator;

    [Authored]
    private int _layerIndex;

    [Authored]
    private ScriptableStringAnimatorEventPairings _stringEventPairs;

    public void InvokeEvent(string eventKey)
    {
        var pair = _stringEventPairs.Find(eventKey);
        // An unknown key gives a pair without events, so neither branch runs.
        if (Alive(pair.AnimatorStateEvent))
        {
            // New arguments for each call, so a later call does not overwrite what a listener has
            // kept.
            pair.AnimatorStateEvent.Invoke(new AnimatorStateEventArgs
            {
                Animator = _animator,
                LayerIndex = _layerIndex,
                StateInfo = _animator.GetCurrentState(_layerIndex),
            });
        }
        if (Alive(pair.AnimatorStateMachineEvent))
        {
            pair.AnimatorStateMachineEvent.Invoke(new AnimatorStateMachineEventArgs
            {
                Animator = _animator,
                StateMachinePathHash = _animator.GetCurrentState(_layerIndex).PathHash,
            });
        }
    }
}
