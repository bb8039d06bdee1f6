using Engine.Motion;
using Roded.Commands;

namespace Roded.Animation.Overrides;

/// <summary>Gives an animator another controller, layer upon layer.</summary>
public sealed class AnimatorControllerOverrides : AnimatorOverrides<AnimatorController, AnimatorControllerReference>
{
    private protected override ICommand Bind(AnimatorController asset) => new SetAnimatorControllerCommand(_animator, asset);
}
