using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Turns a pup's head to what is interesting.</summary>
public class CharacterLookAtController : BaseCharacterController
{
    [Authored]
    protected Transform m_CharacterNeckAnchor;

    [Authored]
    protected float m_SmoothTime = 0.1f;

    /// <summary>How far the head turns to each side, in degrees.</summary>
    [Authored]
    protected float m_DeltaAngleClamp;

    /// <summary>Without one it looks ahead.</summary>
    [AliveOrNull]
    public Transform LookAtTarget { get; set; }
}
