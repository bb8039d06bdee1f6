using Engine.Motion;

namespace ZARQ.Utilities;

/// <summary>Asks animators about their clips.</summary>
public static class AnimationUtility
{
    /// <summary>In seconds; 0 when there is no clip of that name.</summary>
    public static float GetAnimationLength(Animator animator, string clipName)
    {
        if (Alive(animator.Controller))
        {
            foreach (var clip in animator.Controller.Clips)
            {
                if (clip.Name == clipName)
                {
                    return clip.Length;
                }
            }
        }
        return 0;
    }
}
