using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Shoots a thing on a line and pulls it back.</summary>
public class ShootingRetractableObjectController : ShootingObjectController
{
    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_RetractDuration = 0.25f;

    [Authored]
    protected LineRenderer m_LineRenderer;

    /// <summary>The thing as it looks while it is home.</summary>
    [Authored]
    protected SceneObject m_RetractableSkinnedRenderer;

    public override bool CanMultiShoot => false;
}
