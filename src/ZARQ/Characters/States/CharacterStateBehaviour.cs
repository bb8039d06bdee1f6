using Engine.Motion;

namespace ZARQ.Characters;

/// <summary>Plays a <see cref="CharacterStateClip"/>.</summary>
public sealed class CharacterStateBehaviour : TimelineBehaviour
{
    public string CharacterState = "";
    public bool m_SetNavAgent;
    public bool m_NavAgentActive;
}
