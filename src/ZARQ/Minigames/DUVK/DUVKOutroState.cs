using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Minigames.DUVK;

/// <summary>The boat is so full that somebody must pull at it: a rope hangs between her and its bow.</summary>
public sealed class DUVKOutroState : MinigameOutroState
{
    [Authored, Needed]
    private LineRenderer m_LineRenderer;

    /// <summary>The far end of the rope.</summary>
    [Authored, Needed]
    private Transform m_WinchObject;

    [Authored, Needed]
    private PropellersController m_PropellorController;

    public override void LateUpdateMachineState(float deltaTime)
    {
        base.LateUpdateMachineState(deltaTime);
        m_LineRenderer.Points.Clear();
        m_LineRenderer.Points.AddRange([m_LineRenderer.Transform.Position, m_WinchObject.Position]);
        m_PropellorController.UpdateController(deltaTime);
    }
}
