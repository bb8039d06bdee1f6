using Roded.Types;

namespace ZARQ.Characters;

/// <summary>The states of a pup. An empty text means <see cref="IDLE"/>.</summary>
public sealed class eCharacterStateID : TypeSafeEnum
{
    public static readonly eCharacterStateID IDLE = new();
    public static readonly eCharacterStateID MOVING = new();

    /// <summary>On the way to a world object.</summary>
    public static readonly eCharacterStateID MOVE_TO_TARGET = new();

    /// <summary>A ride, a seesaw or a lift moves it.</summary>
    public static readonly eCharacterStateID MOVE_BY_OTHER = new();

    public static readonly eCharacterStateID BOOST = new();
    public static readonly eCharacterStateID SHOOTING = new();
    public static readonly eCharacterStateID NETTING = new();
    public static readonly eCharacterStateID WATER_CANON_STREAM = new();
    public static readonly eCharacterStateID PICKUP = new();

    /// <summary>Jumps out of its vehicle.</summary>
    public static readonly eCharacterStateID PUP_TO_GROUND = new();

    /// <summary>Jumps back in.</summary>
    public static readonly eCharacterStateID PUP_TO_VEHICLE = new();

    public static readonly eCharacterStateID INTERACTION = new();
    public static readonly eCharacterStateID PAYOFF = new();
    public static readonly eCharacterStateID TREAT_REWARD_PAYOFF = new();

    /// <summary>Other code controls the pup.</summary>
    public static readonly eCharacterStateID NOT_MOVABLE = new();

    /// <summary>The pup waits in the world while another one is played.</summary>
    public static readonly eCharacterStateID INACTIVE = new();

    /// <summary>This form is not there at all.</summary>
    public static readonly eCharacterStateID DEACTIVATED = new();

    public static readonly eCharacterStateID RACING = new();

    private eCharacterStateID()
    {
    }

    /// <summary>The pup moves by itself.</summary>
    public static bool IsCharacterMoving(eCharacterStateID id) => id == MOVING || id == MOVE_TO_TARGET || id == BOOST || id == RACING;

    /// <summary>The pup's place can be saved in this state.</summary>
    public static bool IsSavable(eCharacterStateID id) => id == IDLE || IsCharacterMoving(id);

    /// <summary>The pup stands or drives on the ground, played or not.</summary>
    public static bool IsOnItsOwn(eCharacterStateID id) => id == INACTIVE || IsSavable(id);

    public static bool IsBusy(eCharacterStateID id) => id != IDLE && id != MOVING;

    /// <summary>The player may leave it for another pup.</summary>
    public static bool IsSwapAble(eCharacterStateID id) => IsSavable(id) && id != RACING;

    public static bool IsCharacterChangingForm(eCharacterStateID id) => id == PUP_TO_GROUND || id == PUP_TO_VEHICLE;

    public static implicit operator string(eCharacterStateID id) => id?.Value;

    public static implicit operator eCharacterStateID(string value)
        => string.IsNullOrEmpty(value) ? IDLE : CastedImplicitOperator<eCharacterStateID>(value);
}
