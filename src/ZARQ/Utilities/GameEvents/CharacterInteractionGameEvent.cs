/*
 * Carries one flag to the handlers of this class; false is dispatched like true, so its arrival
 * alone proves no tap.
 */
namespace ZARQ.Utilities;

/// <summary>The player touched a pup.</summary>
public sealed class CharacterInteractionGameEvent : BaseGameEvent
{
    private CharacterInteractionGameEvent()
    {
    }

    public bool CharacterTapped { get; private init; }

    public static void SendEvent(bool characterTapped)
        => GameEventDispatcher.DispatchEvent(new CharacterInteractionGameEvent { CharacterTapped = characterTapped });
}
