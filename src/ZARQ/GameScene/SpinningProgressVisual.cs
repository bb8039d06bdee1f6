using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.GameScene;

/// <summary>Turns something round and round while the player waits.</summary>
public sealed class SpinningProgressVisual : SceneComponent
{
    [Authored, Needed]
    private Transform m_SpinningAnchor;

    /// <summary>Turns a second.</summary>
    [Authored]
    private float m_SpinSpeed = 0.25f;

    protected override void OnFrame()
        => m_SpinningAnchor.LocalRotation *= Quaternion.FromEuler(0, 0, m_SpinSpeed * 360 * Clock.Delta);
}
