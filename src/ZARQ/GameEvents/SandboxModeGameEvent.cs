using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.GameEvents;

/// <summary>The town turns into a race track, or back.</summary>
public sealed class SandboxModeGameEvent : BaseGameEvent
{
    public enum SandboxMode
    {
        None = 0,
        Sandbox = 1,
        Racing = 2,
        RailShooter = 3,
        SandboxActivity = 4,
    }

    private SandboxMode _newSandboxMode;

    public SandboxMode NewSandboxMode => _newSandboxMode;

    public static void SendEvent(SandboxMode newSandboxMode)
    {
        using var sent = new SandboxModeGameEvent { _newSandboxMode = newSandboxMode };
        GameEventDispatcher.DispatchEvent(sent);
    }

    public override void Dispose()
    {
        base.Dispose();
        _newSandboxMode = SandboxMode.None;
    }
}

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

    private static CharacterChangeGameEvent s_event;

    private eChangePointType m_ChangePointType;
    private CharacterName m_PreviousCharacterName;
    private CharacterName m_NewCharacterName;

    public eChangePointType ChangePointType => m_ChangePointType;

    public CharacterName PreviousCharacterName => m_PreviousCharacterName;

    public CharacterName NewCharacterName => m_NewCharacterName;

    public static void SendEvent(eChangePointType changePoint, CharacterName previousCharacter, CharacterName newCharacter)
    {
        s_event ??= new CharacterChangeGameEvent();
        (s_event.m_ChangePointType, s_event.m_PreviousCharacterName, s_event.m_NewCharacterName) = (changePoint, previousCharacter, newCharacter);
        GameEventDispatcher.DispatchEvent(s_event);
        s_event.Dispose();
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_ChangePointType, m_PreviousCharacterName, m_NewCharacterName) = (eChangePointType.NONE, CharacterName.NONE, CharacterName.NONE);
    }
}
