using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Makes a part of the vehicle glow while the pup's paws are out.</summary>
public sealed class BloomVFXController : BaseCharacterController, IDynamicCharacterVisual
{
    private const string BLOOM_INTENSITY = "_BloomIntensity";

    [Authored]
    private Renderer m_Renderer;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_ShowDuration = 0.25f;

    private Tween m_Tweener;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        if (Alive(m_Renderer))
        {
            IfAlive(m_Renderer.Material)?.SetColor(BLOOM_INTENSITY, Color.Black);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        m_Tweener?.Kill(complete: true);
        m_Tweener = null;
    }

    public void ToggleVisualVisibility(eDynamicCharacterVisualType visualType, bool shouldBeVisible)
    {
        if (visualType != eDynamicCharacterVisualType.PUP_FEET || !Alive(m_Renderer) || m_Renderer.Material is not { } material)
        {
            return;
        }
        m_Tweener?.Kill(complete: true);
        m_Tweener = material.TweenColor(BLOOM_INTENSITY, shouldBeVisible ? m_Character.CharacterDefinition.BloomIntensityColor : Color.Black, m_ShowDuration);
    }
}
