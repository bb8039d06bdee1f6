using Engine.Motion;

namespace ZARQ.Characters;

/// <summary>Puts the pup that is played into a state, as a part of a timeline.</summary>
public sealed class CharacterStateClip : TimelineClip
{
    /// <summary>The name of an <see cref="eCharacterStateID"/>.</summary>
    public string m_CharacterState = "";

    public bool m_SetNavAgent;

    public bool m_NavAgentActive;

    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player)
        => new CharacterStateBehaviour { CharacterState = m_CharacterState, m_SetNavAgent = m_SetNavAgent, m_NavAgentActive = m_NavAgentActive };
}
