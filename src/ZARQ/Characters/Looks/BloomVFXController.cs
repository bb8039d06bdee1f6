using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Makes a part of the vehicle glow while the pup's paws are out.</summary>
public class BloomVFXController : BaseCharacterController, IDynamicCharacterVisual
{
    [Authored]
    protected Renderer m_Renderer;

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_ShowDuration = 0.25f;

    public void ToggleVisualVisibility(eDynamicCharacterVisualType visualType, bool shouldBeVisible)
    {
    }
}
