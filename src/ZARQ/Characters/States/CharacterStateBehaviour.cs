using Engine.Motion;
using ZARQ.Services;

namespace ZARQ.Characters;

/// <summary>Plays a <see cref="CharacterStateClip"/>.</summary>
public sealed class CharacterStateBehaviour : TimelineBehaviour
{
    public string CharacterState = "";
    public bool m_SetNavAgent;
    public bool m_NavAgentActive;

    protected override void OnStarted()
    {
        if (CharacterState.Length == 0 || Locator.Get<CharacterService>()?.CurrentCharacter is not { } character)
        {
            return;
        }
        character.CharacterContext?.SetState(CharacterState);
        if (m_SetNavAgent)
        {
            character.GetCharacterController<NavigationController>()?.EnableNavAgent(m_NavAgentActive);
        }
    }
}
