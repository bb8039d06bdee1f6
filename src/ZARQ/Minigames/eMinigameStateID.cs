using Roded.Types;

namespace ZARQ.Minigames;

/// <summary>The parts that every minigame has. One may have more, with names of their own.</summary>
public sealed class eMinigameStateID : TypeSafeEnum
{
    /// <summary>A film shows what the game is about.</summary>
    public static readonly eMinigameStateID INTRO = new();

    public static readonly eMinigameStateID GAMEPLAY = new();

    /// <summary>The triumph, and the way home.</summary>
    public static readonly eMinigameStateID OUTRO = new();

    /// <summary>A card with pictures shows what to do, and waits until the player begins.</summary>
    public static readonly eMinigameStateID READY_CHECK = new();

    private eMinigameStateID()
    {
    }

    public static implicit operator string(eMinigameStateID id) => id?.Value;

    public static implicit operator eMinigameStateID(string value) => CastedImplicitOperator<eMinigameStateID>(value);
}
