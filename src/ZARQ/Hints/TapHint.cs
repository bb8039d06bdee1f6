using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Hints;

/// <summary>A hand that taps.</summary>
public class TapHint : SceneComponent
{
    [Authored]
    protected Animator m_Animator;

    /// <summary>Where it stands.</summary>
    public void Play()
    {
    }

    public void Play(Vector3 position)
    {
    }

    /// <summary>Stays over something in the world; without <paramref name="timeOut"/> until <see cref="Stop"/>.</summary>
    public void PlayUnderTransform(Transform target, Camera camera, bool timeOut)
    {
    }

    public void Stop()
    {
    }

    public void SetIsHandlingPauseManager(bool isHandling)
    {
    }

    public void Show(bool disableAnimation)
    {
    }

    public void Hide(bool enableAnimation)
    {
    }
}
