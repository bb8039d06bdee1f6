using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>A pad on the road has shot the pup forward.</summary>
public class CharacterBoostState : CharacterState
{
    public const float FORWARD_DISTANCE_TO_RESET_EACH_FRAME = 3;

    /// <summary>The one before it may boost again.</summary>
    [AliveOrNull]
    public BoostPadBehaviour CurrentBoostPad { get; set; }

    public virtual void TriggerBoost()
    {
    }

    public void OnDoneWithBoostCurrentPad()
    {
    }
}
