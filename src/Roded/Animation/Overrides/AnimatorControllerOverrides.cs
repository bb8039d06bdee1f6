using Engine.Objects;

namespace Roded.Animation.Overrides;

/// <summary>Gives an animator another controller, and its old ones back, the last one first.</summary>
public sealed class AnimatorControllerOverrides : SceneComponent
{
    /// <summary>Takes effect when it is loaded.</summary>
    public void PushOverrides(AnimatorControllerReference reference)
    {
    }

    /// <returns>What was taken off, or null.</returns>
    public AnimatorControllerReference PopOverrides() => null;

    public void Clear()
    {
    }
}
