using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The pup stands at a thing of the town and does there what the thing asks for.</summary>
public class CharacterInteractionState : CharacterState
{
    /// <summary>In metres, to the place where the thing wants the pup.</summary>
    public const float MIN_DISTANCE = 1;

    [Authored]
    protected bool _disableVehicleSfx;
}
