using System.Collections.Generic;

namespace Engine.Motion;

/// <summary>Calls methods of the object's components, by their names, when a state has come so far in its round.</summary>
public sealed class ProgressPoints : AnimatorStateBehaviour
{
    public List<ProgressPoint> Points = [];

    private float _passed;

    protected internal override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
        // Below 0, so that a point at the very start is passed too.
        _passed = -1;
        Pass(animator, state.NormalizedTime);
    }

    protected internal override void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer) => Pass(animator, state.NormalizedTime);

    private void Pass(Animator animator, float now)
    {
        var before = _passed;
        _passed = now;
        foreach (var point in Points)
        {
            // A long frame may go round more than once.
            for (var round = System.MathF.Max(0, System.MathF.Floor(before)); round + point.At <= now; round++)
            {
                if (round + point.At > before)
                {
                    animator.SceneObject.SendMessage(point.Method, point.With.Length > 0 ? point.With : null);
                }
            }
        }
    }
}

/// <summary>A moment in a state, from 0 to 1, and the method that is called then.</summary>
public sealed class ProgressPoint
{
    public float At;
    public string Method = "";

    /// <summary>Handed to the method, unless it is empty.</summary>
    public string With = "";
}
