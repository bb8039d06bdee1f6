using Engine.Objects;
using Roded.Types;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>Gives the pup something to wear or to breathe out, and lets that move.</summary>
public class DynamicCharacterVisualBehaviour : WorldObjectBehavior
{
    [Authored, TypeSafeEnum(typeof(eDynamicCharacterVisualType))]
    protected string m_VisualType = "NONE";

    [Authored]
    protected bool m_LoadOnTrigger;

    [Authored]
    protected bool m_UnloadOnTrigger;

    [Authored]
    protected bool m_ToggleVisibility;

    [Authored]
    protected bool m_SetVisible;

    [Authored]
    protected bool m_FireAnimationEventOnTrigger;

    [Authored, TypeSafeEnum(typeof(eAnimationEvent))]
    protected string m_AnimationEvent = "NONE";

    [Authored]
    protected bool m_PlaySFXOnTrigger;

    [Authored]
    protected string m_SFX = "";

    /// <summary>Each trigger changes the pup that is played then, not the one of the last time.</summary>
    [Authored]
    private bool _resetControllerOnTrigger;

    private DynamicCharacterVisualController m_DynamicVisualController;

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_DynamicVisualController = null;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!Alive(m_DynamicVisualController))
        {
            m_DynamicVisualController = Pup?.GetCharacterController<DynamicCharacterVisualController>();
        }
        if (!Alive(m_DynamicVisualController))
        {
            return;
        }
        var visuals = m_DynamicVisualController;
        if (m_LoadOnTrigger)
        {
            visuals.LoadVisual(m_VisualType);
        }
        else if (m_UnloadOnTrigger)
        {
            visuals.UnloadVisual(m_VisualType);
        }
        if (m_ToggleVisibility)
        {
            visuals.ToggleVisualVisibility(m_VisualType, m_SetVisible);
        }
        if (m_FireAnimationEventOnTrigger)
        {
            visuals.TriggerAnimationEvent(m_VisualType, m_AnimationEvent);
        }
        if (_resetControllerOnTrigger)
        {
            m_DynamicVisualController = null;
        }
        if (m_PlaySFXOnTrigger)
        {
            SFX.Play(m_SFX);
        }
    }
}
