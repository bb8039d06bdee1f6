using Engine.Objects;
using Roded.Debugging;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets a pup act something out.</summary>
public class CharacterAnimationBehaviour : SelfTriggeringBehavior
{
    /// <summary>Only the pup whose coming is answered, not the one that is played.</summary>
    [Authored]
    protected bool m_UseCasterCharacter;

    /// <summary>This one, though it may not be played now.</summary>
    [Authored]
    protected bool m_UseDeactivatedCharacter;

    [Authored]
    protected CharacterID m_DeactivatedCharacterID;

    [Authored]
    protected bool m_EndStateOnAnimationEnded;

    [Authored]
    protected WorldObjectBehavior TriggerOnAnimationEnded;

    [Authored, TypeSafeEnum(typeof(eAnimationEvent))]
    protected string m_AnimationEvent = "NONE";

    [Authored]
    protected bool m_TriggerSelectedAnimationEvent = true;

    [Authored]
    protected bool m_ResetSelectedAnimationEvent;

    [Authored]
    protected bool m_SetUpdateAnimationRunners;

    [Authored]
    protected bool m_UpdateAnimationRunnersStatus = true;

    [Authored]
    protected bool m_ChangeIntParameter;

    [Authored]
    protected string m_IntParameterName = "";

    [Authored]
    protected int m_NewIntParameterValue;

    [Authored]
    protected bool m_ChangeFloatParameter;

    [Authored]
    protected string m_FloatParameterName = "";

    [Authored]
    protected float m_NewFloatParameterValue;

    public CharacterAnimationBehaviour() => m_TriggerOnActivate = true;

    private bool HasEvent => !string.IsNullOrEmpty(m_AnimationEvent) && m_AnimationEvent != "NONE";

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (HasEvent)
        {
            FindAnimation()?.ClearAnimationEventCallbacks(m_AnimationEvent);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (FindAnimation() is not { } animation)
        {
            return;
        }
        if (HasEvent && m_TriggerSelectedAnimationEvent)
        {
            animation.TriggerAnimationEvent(m_AnimationEvent, OnAnimationEnded);
        }
        else if (HasEvent && m_ResetSelectedAnimationEvent)
        {
            animation.ResetAnimationEvent(m_AnimationEvent);
        }
        if (m_SetUpdateAnimationRunners)
        {
            animation.UpdateAnimationRunners = m_UpdateAnimationRunnersStatus;
        }
        if (m_ChangeIntParameter)
        {
            animation.SetAnimatorInt(m_IntParameterName, m_NewIntParameterValue);
        }
        if (m_ChangeFloatParameter)
        {
            animation.SetAnimatorFloat(m_FloatParameterName, m_NewFloatParameterValue);
        }
    }

    protected virtual void OnAnimationEnded()
    {
        EndStateIf(m_EndStateOnAnimationEnded);
        IfAlive(TriggerOnAnimationEnded)?.TriggerBehavior();
    }

    [AliveOrNull]
    private CharacterAnimationController FindAnimation() => FindPup()?.GetCharacterController<CharacterAnimationController>();

    [AliveOrNull]
    private Character FindPup()
    {
        if (m_UseCasterCharacter)
        {
            return IfAlive(m_ZoneTriggeringCharacter);
        }
        if (!m_UseDeactivatedCharacter || m_DeactivatedCharacterID == CharacterID.NONE)
        {
            return Pup;
        }
        var pup = Locator.Get<CharacterService>()?.GetCharacter(m_DeactivatedCharacterID);
        if (!Alive(pup))
        {
            Devorni.LogError("WorldObject", $"Character not loaded {m_DeactivatedCharacterID}");
        }
        return IfAlive(pup);
    }
}
