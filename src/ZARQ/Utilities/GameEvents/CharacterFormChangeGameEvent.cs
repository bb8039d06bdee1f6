/*
 * Tells handlers whether the pup is on foot; false is dispatched too, so they must read IsOnFoot.
 */
namespace ZARQ.Utilities;

/// <summary>A pup has left its vehicle.</summary>
public sealed class CharacterFormChangeGameEvent : BaseGameEvent
{
    private CharacterFormChangeGameEvent()
    {
    }

    public bool IsOnFoot { get; private init; }

    public static void SendEvent(bool isOnFoot) => GameEventDispatcher.DispatchEvent(new CharacterFormChangeGameEvent { IsOnFoot = isOnFoot });
}
