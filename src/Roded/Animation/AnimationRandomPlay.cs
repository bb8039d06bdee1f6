using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Animation;

/// <summary>Starts a state somewhere in its round, so that a row of equal things doesn't move as one.</summary>
public sealed class AnimationRandomPlay : SceneComponent
{
    [Authored]
    private Animator _animator;

    [Authored]
    private string _startStateName = "";

    protected override void OnFirstFrame() => _animator.Play(_startStateName, 0, SharedRandom.Looks.NextSingle());
}
