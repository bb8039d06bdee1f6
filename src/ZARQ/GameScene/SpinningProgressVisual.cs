using Engine;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.UI;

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
    {
        // Each turn lets the canvas be built anew, so it rests while it is out of the picture.
        if (GetComponent<EliteUIPanel>() is not { CurrentStatus: EliteUIPanel.ePanelStatus.HIDDEN })
        {
            m_SpinningAnchor.LocalRotation *= Quaternion.FromEuler(0, 0, m_SpinSpeed * 360 * Clock.Delta);
        }
    }
}
