using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A short trail behind something that moves.</summary>
public class FakeMovementLineRenderer : SceneComponent
{
    [Authored]
    protected LineRenderer _lineRenderer;

    [Authored]
    protected float _pointLifetime = 0.5f;

    [Authored]
    protected float _minimumPointDistance = 0.25f;

    public void Initialize(Transform character)
    {
    }

    public void UpdateRenderer()
    {
    }
}
