using System.Collections.Generic;
using Engine.Motion;

namespace Roded.Animation;

/// <summary>Remembers the state of each layer of an animator, so that it can go on from there later.</summary>
public sealed class AnimatorStateSnapshot
{
    private readonly List<AnimatorStateInfo> _states = [];

    public void Record(Animator animator)
    {
        ThrowIfMissing(animator);
        for (var layer = 0; layer < animator.LayerCount; layer++)
        {
            _states.Add(animator.GetCurrentState(layer));
        }
    }

    public void Restore(Animator animator)
    {
        ThrowIfMissing(animator);
        for (var layer = 0; layer < animator.LayerCount; layer++)
        {
            animator.Play(_states[layer].PathHash, layer, _states[layer].NormalizedTime);
        }
    }
}

/// <summary>Several of them, the last one remembered coming back first.</summary>
public sealed class AnimatorStateSnapshotStack
{
    private readonly Animator _animator;
    private readonly Stack<AnimatorStateSnapshot> _snapshots = new();

    public AnimatorStateSnapshotStack(Animator animator)
    {
        ThrowIfMissing(animator);
        _animator = animator;
    }

    public void RecordState()
    {
        if (Alive(_animator))
        {
            var snapshot = new AnimatorStateSnapshot();
            snapshot.Record(_animator);
            _snapshots.Push(snapshot);
        }
    }

    /// <returns>Whether there was one.</returns>
    public bool RestoreState()
    {
        if (!Alive(_animator) || !_snapshots.TryPop(out var snapshot))
        {
            return false;
        }
        snapshot.Restore(_animator);
        return true;
    }
}
