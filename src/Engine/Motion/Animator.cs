using Engine.Objects;

namespace Engine.Motion;

/// <summary>The states of an animator, what leads from one to the next, and the clips they play.</summary>
public sealed class AnimatorController : DataAsset;

/// <summary>Code that belongs to a state of an animator. Each animator has its own.</summary>
public abstract class AnimatorStateBehaviour : EngineObject
{
    protected internal virtual void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    protected internal virtual void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    protected internal virtual void OnStateExited(Animator animator, AnimatorStateInfo state, int layer)
    {
    }
}

/// <summary>How far a state is. The time counts rounds: 1.5 is halfway through the second.</summary>
public readonly record struct AnimatorStateInfo(string Name, float NormalizedTime, float Length, float Speed, bool IsLooping);

/// <summary>Plays clips by states and parameters. Its state survives being switched off.</summary>
public sealed class Animator : SceneComponent
{
    [Authored]
    public AnimatorController? Controller { get; set; }

    [Authored]
    public float Speed { get; set; } = 1;

    public void SetTrigger(string name)
    {
    }

    public void ResetTrigger(string name)
    {
    }

    public void SetBool(string name, bool value)
    {
    }

    public void SetInt(string name, int value)
    {
    }

    public void SetFloat(string name, float value)
    {
    }

    public void Play(string state, int layer = 0, float normalizedTime = 0)
    {
    }

    public void CrossFade(string state, float seconds, int layer = 0, float normalizedTime = 0)
    {
    }

    public AnimatorStateInfo GetCurrentState(int layer = 0) => default;

    /// <summary>Moves on now; with 0 seconds a trigger acts in this very frame.</summary>
    public void Evaluate(float seconds)
    {
    }

    /// <summary>Lays a clip over what the states show, until it is taken away.</summary>
    /// <param name="owner">Whose it is; each has one.</param>
    public void SetOverlay(object owner, Drawing.AnimationClip clip, float time, float weight = 1)
    {
    }

    public void RemoveOverlay(object owner)
    {
    }

    internal static void UpdateAll()
    {
    }
}

/// <summary>Plays single clips by name, without states.</summary>
public sealed class ClipPlayer : SceneComponent
{
    public bool IsPlaying => false;

    public void Play(string clip)
    {
    }

    public void Stop()
    {
    }
}
