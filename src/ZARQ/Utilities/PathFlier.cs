using Engine.Motion;
using Engine.Objects;
using Roded.Tweening;

namespace ZARQ.Utilities;

/// <summary>Flies along a way through some points whenever a timeline calls it, nose first.</summary>
public sealed class PathFlier : SceneComponent
{
    [Authored, Needed]
    private TweenPath m_Way;

    [Authored]
    private float m_Seconds = 2;

    private Tween m_Flight;

    public bool IsFlying => m_Flight?.IsPlaying == true;

    public void Fly()
    {
        m_Flight?.Kill();
        var points = m_Way.GetWorldSpaceNodes();
        Transform.Position = points[0];
        m_Flight = Transform.TweenPath(points, m_Seconds, facesWay: true).WithEase(Ease.InOutSine);
    }

    protected override void OnDisabled() => m_Flight?.Kill();
}
