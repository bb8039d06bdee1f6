using Engine.Objects;
using Roded.Types;
using ZARQ.StateMachines;

namespace ZARQ.Racing;

/// <summary>The base of all ways to move along a track. Each state overrides only the reactions to the player's input that it needs.</summary>
public abstract class TrackMovementBaseState : MachineState
{
    [Authored, TypeSafeEnum(typeof(eTrackMovementStateID))]
    private string m_TrackMovementStateID = eTrackMovementStateID.NONE;

    /// <summary>In metres a second.</summary>
    public virtual float MaxCharacterVelocity => Movement.CurrentCharacterRaceController?.MaxVelocity ?? 0;

    protected TrackMovementContext Movement => (TrackMovementContext)m_MachineContext;

    protected RaceInputHandler InputHandler => Movement.CurrentCharacterRaceController?.CurrentRaceInputHandler;

    protected bool IsPlayed => Movement.CurrentCharacter is { IsCurrentCharacter: true };

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_TrackMovementStateID;
    }

    public virtual void OnAccelerate()
    {
    }

    public virtual void OnBoost()
    {
    }

    public virtual void OnStunt()
    {
    }
}
