using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A line that is shot out of the pup's backpack.</summary>
public class ShootingWinchLineVisualController : WinchLineVisualController
{
    /// <summary>The hook as it looks while it is home.</summary>
    [Authored]
    protected SceneObject m_SkinnedRendererVisual;

    [Authored]
    protected string m_CloseBackpackEvent = "CLOSE_BACKPACK";
}
