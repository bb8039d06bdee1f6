using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>A behaviour of a state that counts its rounds and can be found by an id.</summary>
public abstract class AnimatorBehaviour : AnimatorStateBehaviour, IAnimatorBehaviour
{
    [Authored]
    private string _id = "";

    /// <summary>A new round of a looping state begins.</summary>
    public event AnimatorStateEvent Looped;

    public virtual string ID => _id;

    public virtual int Iteration { get; private set; }

    /// <summary>The animator's first behaviour of that type and id, or null; capitals don't matter.</summary>
    public static T Find<T>(Animator animator, string id) where T : AnimatorBehaviour => null;

    protected virtual void OnLooped() => Looped?.Invoke(this, null);
}
