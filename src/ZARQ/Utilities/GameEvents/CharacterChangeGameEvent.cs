using ZARQ.Characters;

namespace ZARQ.Utilities;

/// <summary>Another pup is being played.</summary>
public sealed class CharacterChangeGameEvent : BaseGameEvent
{
    public enum eChangePointType
    {
        NONE = 0,
        HERO_SELECT_SCREEN = 1,
        INTERACTION_TASK = 2,
        FREE_GAME_PLAY = 3,
    }

    private static readonly CharacterChangeGameEvent s_GameEvent = new();

    private eChangePointType m_ChangePointType;
    private CharacterName m_PreviousCharacterName;
    private CharacterName m_NewCharacterName;

    public eChangePointType ChangePointType => m_ChangePointType;

    public CharacterName PreviousCharacterName => m_PreviousCharacterName;

    public CharacterName NewCharacterName => m_NewCharacterName;

    public static void SendEvent(eChangePointType changePoint, CharacterName previousCharacter, CharacterName newCharacter)
    {
        (s_GameEvent.m_ChangePointType, s_GameEvent.m_PreviousCharacterName, s_GameEvent.m_NewCharacterName) = (changePoint, previousCharacter, newCharacter);
        GameEventDispatcher.DispatchEvent(s_GameEvent);
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_ChangePointType, m_PreviousCharacterName, m_NewCharacterName) = (eChangePointType.NONE, CharacterName.NONE, CharacterName.NONE);
    }
}
