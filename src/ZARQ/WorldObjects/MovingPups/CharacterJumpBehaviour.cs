using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Makes the pup jump.</summary>
public class CharacterJumpBehaviour : WorldObjectBehavior
{
    public const string JUMP_VARIABLE_HEIGHT_MULTIPLIER_ANIM_PARAMETER = "JumpVariableHeightMultiplier";

    /// <summary>Lifts the anchor instead of the pup itself.</summary>
    [Authored]
    protected bool m_UseCustomHeightAnchor;

    [Authored]
    protected Transform m_PupHeightAnchor;

    /// <summary>In metres.</summary>
    [Authored]
    protected float m_JumpAddedHeight = 1.25f;

    /// <summary>Seconds up, and as many down, at the usual speed.</summary>
    [Authored]
    protected float m_TweenDuration = 0.2335f;

    [Authored]
    protected float m_JumpSpeedMultiplier = 0.667f;

    [Authored]
    protected bool m_TriggerOnActivate;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected string m_JumpSFX;

    [Authored]
    protected string m_LandingSFX;

    [Authored]
    protected WorldObjectBehavior m_TriggerOnJumpEnd;
}
