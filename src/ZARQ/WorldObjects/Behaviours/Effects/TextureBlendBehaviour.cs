/*
 * Moves a number in the first material of a renderer from _defaultValue to m_BlendTo over
 * m_Duration. ActivateBehavior sets the time to zero and, unless the shared material is meant,
 * puts a copy on the renderer; UpdateBehaviour adds to the time, and ApplyRatio writes the value.
 * At the end of the time the state can be ended or, when looping, the direction turned. Dispose
 * sets the value back and returns the original material.
 */
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets one texture of a surface go over into another while its state lasts: once, or to and fro.</summary>
public class TextureBlendBehaviour : WorldObjectBehavior
{
    public const string DEFAULT_BLEND_PROPERTY_NAME = "_Blend";

    [Authored]
    protected Renderer m_Renderer;

    /// <summary>Changes the shared material, and so all objects that use it.</summary>
    [Authored]
    protected bool m_UseSharedMaterial = true;

    [Authored]
    protected string m_BlendPropertyName = DEFAULT_BLEND_PROPERTY_NAME;

    [Authored]
    protected float m_BlendTo = 1;

    [Authored]
    protected float m_Duration = 4;

    [Authored]
    protected Ease m_EaseType = Ease.Linear;

    [Authored]
    private bool _isLooping;

    [Authored]
    protected bool m_ForceEndOfStateOnDone;

    [Authored]
    private bool _resetValueOnStateDeactivated;

    [Authored]
    private bool _resetValueOnCleanup = true;

    [Authored]
    private float _defaultValue;

    private float m_CurrentTime;
    private Material m_MaterialCopy;
    private Material m_OriginalMaterial;
    /// <summary>
    /// While false, a loop runs from m_BlendTo to _defaultValue, and that is how the first pass
    /// goes. Activation doesn't reset it, so a later state goes on in the direction last reached.
    /// </summary>
    private bool _increasingValueInLoop;

    // The shared material that is being changed; it outlives the renderer.
    private Material m_Changed;

    public float BlendRatio { get; private set; }

    [AliveOrNull]
    private Material Shown => IfAlive(m_Renderer)?.SharedMaterials is [{ } first, ..] ? IfAlive(first) : null;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        m_CurrentTime += deltaTime;
        ApplyRatio();
    }

    public override void Dispose()
    {
        // Must come before the copy is destroyed, since m_Changed may be that copy.
        ResetValue();
        if (Alive(m_MaterialCopy))
        {
            // The original goes back first, so that the renderer isn't left with a destroyed
            // material.
            Show(m_OriginalMaterial);
            Destroy(m_MaterialCopy);
        }
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_CurrentTime = 0;
        // The copy is made once and kept through later activations until Dispose.
        if (!m_UseSharedMaterial && !Alive(m_MaterialCopy) && Shown is { } original)
        {
            m_OriginalMaterial = original;
            m_MaterialCopy = original.Copy();
            Show(m_MaterialCopy);
        }
        ApplyRatio();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (_resetValueOnStateDeactivated)
        {
            ResetValue();
        }
    }

    private void ApplyRatio()
    {
        // A duration of zero or less counts as finished at once, which also avoids dividing by
        // zero.
        var ratio = m_Duration <= 0 ? 1 : Eases.Evaluate(m_EaseType, Maths.Clamp01(m_CurrentTime / m_Duration), overshoot: 0);
        if (_isLooping && !_increasingValueInLoop)
        {
            ratio = 1 - ratio;
        }
        // With a _defaultValue of 0.2 and an m_BlendTo of 1, half the time with linear easing
        // gives 0.6. Without a duration it is m_BlendTo, whatever the direction of the loop.
        BlendRatio = m_Duration <= 0 ? m_BlendTo : Maths.Lerp(_defaultValue, m_BlendTo, Maths.Clamp01(ratio));
        m_Changed = Shown;
        IfAlive(m_Changed)?.SetFloat(m_BlendPropertyName, BlendRatio);
        // Tested before the loop, so with both flags set the direction doesn't turn: the state is
        // asked to end after one pass.
        if (m_CurrentTime >= m_Duration && m_ForceEndOfStateOnDone)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
        else if (m_CurrentTime > m_Duration && _isLooping)
        {
            (m_CurrentTime, _increasingValueInLoop) = (0, !_increasingValueInLoop);
        }
    }

    private void ResetValue()
    {
        // A shared material is reset in any case, as other objects may show it. For a copy
        // _resetValueOnCleanup decides, and that holds at deactivation too, not just in Dispose.
        if (m_UseSharedMaterial || _resetValueOnCleanup)
        {
            IfAlive(m_Changed)?.SetFloat(m_BlendPropertyName, _defaultValue);
        }
    }

    private void Show(Material material)
    {
        if (Alive(m_Renderer) && Alive(material))
        {
            // Only the first material is exchanged; the others keep their places.
            m_Renderer.SharedMaterials = [material, .. m_Renderer.SharedMaterials[1..]];
        }
    }
}
