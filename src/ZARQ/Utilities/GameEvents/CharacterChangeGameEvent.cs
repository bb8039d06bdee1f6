/*
 * Carries a change of character to the handlers added for this class. The constructor and the
 * setters of its own values are private, so other classes can raise it only through SendEvent,
 * which builds a new event for each call.
 */
using ZARQ.Characters;

namespace ZARQ.Utilities;

/// <summary>The player has changed to another pup.</summary>
public sealed class CharacterChangeGameEvent : BaseGameEvent
{
    public enum eChangePointType
    {
        NONE = 0,
        HERO_SELECT_SCREEN = 1,
        INTERACTION_TASK = 2,
        FREE_GAME_PLAY = 3,
    }

    private CharacterChangeGameEvent()
    {
    }

    public eChangePointType ChangePointType { get; private init; }

    public CharacterName PreviousCharacterName { get; private init; }

    public CharacterName NewCharacterName { get; private init; }

    /// <summary>
    /// The names aren't compared: a call with the same name twice is dispatched too.
    /// </summary>
    public static void SendEvent(eChangePointType changePointType, CharacterName previousCharacterName, CharacterName newCharacterName)
        => GameEventDispatcher.DispatchEvent(new CharacterChangeGameEvent { ChangePointType = changePointType, PreviousCharacterName = previousCharacterName, NewCharacterName = newCharacterName });
}
