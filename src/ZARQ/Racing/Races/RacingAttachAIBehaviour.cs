using Engine.Objects;
using Roded.Debugging;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Telemetry;

namespace ZARQ.WorldObjects;

/// <summary>Puts the opponent on its lane, or takes it off the track again.</summary>
public sealed class RacingAttachAIBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_AttachAI;

    /// <summary>The place of the opponent after it gets off.</summary>
    [Authored]
    private Transform m_DetachPosition;

    [Authored]
    private bool m_AlignAIToDetachPosition;

    [Authored, TypeSafeEnum(typeof(eCharacterStateID))]
    private string m_CharacterStateOnDetach = eCharacterStateID.IDLE;

    [Authored]
    private Character m_AICharacter;

    [AliveOrNull]
    public Character AICharacter
    {
        get => IfAlive(m_AICharacter);
        set => m_AICharacter = value;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!Alive(m_AICharacter))
        {
            return;
        }
        if (m_AttachAI)
        {
            Attach();
        }
        else
        {
            Detach();
        }
    }

    private void Attach()
    {
        m_AICharacter.GetCharacterController<NavigationController>()?.EnableNavAgent(false);
        if (CurrentWorldObject?.WorldObjectData is { } data)
        {
            data.SetCustomData(RaceTelemetryTracker.RACE_OPPONENT_KEY, m_AICharacter.CharacterName.ToString().ToLowerInvariant());
        }
        else
        {
            Devorni.LogError("Races need world object data for telemetry");
        }
        // Counts as active for a moment, so that the opponent's state finds out to which race it belongs.
        m_IsBehaviourActive = true;
        m_AICharacter.CharacterBehaviourHandler?.ProcessBehaviours(CurrentWorldObject);
        m_IsBehaviourActive = false;
        m_AICharacter.CharacterContext?.SetState(eCharacterStateID.RACING);
    }

    private void Detach()
    {
        m_AICharacter.GetCharacterController<CharacterRaceController>()?.DetachFromTrack();
        m_AICharacter.CharacterBehaviourHandler?.ClearCurrentBehaviours();
        if (Alive(m_DetachPosition))
        {
            m_AICharacter.Transform.Position = m_DetachPosition.Position;
            if (m_AlignAIToDetachPosition)
            {
                m_AICharacter.Transform.Rotation = m_DetachPosition.Rotation;
            }
        }
        m_AICharacter.GetCharacterController<NavigationController>()?.EnableNavAgent(true);
        m_AICharacter.CharacterContext?.SetState(m_CharacterStateOnDetach);
    }
}
