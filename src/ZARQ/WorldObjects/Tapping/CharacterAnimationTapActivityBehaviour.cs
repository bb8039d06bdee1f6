using Engine.Objects;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>Each tap moves the pup's own animation on.</summary>
public class CharacterAnimationTapActivityBehaviour : TapActivityBehaviour
{
    [Authored]
    protected eAnimationEvent m_CharacterAnimationEvent = eAnimationEvent.NONE;

    [Authored]
    protected string m_NormalizedTimeFloat = "";
}
