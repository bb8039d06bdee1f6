using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>Which clock moves a tween.</summary>
public enum TweenClock
{
    /// <summary>The engine's, each frame, in a pause too: menus, dialogs, gates.</summary>
    Engine,

    /// <summary>The game's, stepped by the scene view and still in a pause.</summary>
    Game,
}

/// <summary>A value on its way. It ends quietly when what it moves is gone.</summary>
public class Tween : IWaitable
{
    public bool IsDone { get; protected set; }
    public bool IsPlaying { get; protected set; }

    /// <summary>Leaves everything where it is and calls nobody back.</summary>
    public void Kill()
    {
    }

    /// <summary>Jumps to the end and calls back.</summary>
    public void Complete()
    {
    }
}

/// <summary>Tweens one after another, side by side, or from a given moment on.</summary>
public sealed class TweenSequence : Tween
{
    public TweenSequence Append(Tween tween) => this;
    public TweenSequence Join(Tween tween) => this;
    public TweenSequence Insert(float at, Tween tween) => this;
    public TweenSequence AppendInterval(float seconds) => this;
    public TweenSequence AppendCallback(Action callback) => this;
}

/// <summary>Starts tweens and moves them.</summary>
public static class Tweens
{
    /// <summary>The clock of tweens that don't name one.</summary>
    public static TweenClock DefaultClock { get; set; }

    public static Tween To(Func<float> get, Action<float> set, float end, float seconds) => throw new NotImplementedException();
    public static Tween To(Func<Vector3> get, Action<Vector3> set, Vector3 end, float seconds) => throw new NotImplementedException();
    public static TweenSequence Sequence() => throw new NotImplementedException();

    /// <summary>Moves the tweens of the game's clock.</summary>
    public static void StepGameClock(float seconds)
    {
    }

    internal static void Update()
    {
    }
}
