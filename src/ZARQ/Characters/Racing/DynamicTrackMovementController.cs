using Engine.Objects;
using ZARQ.Racing;

namespace ZARQ.Characters;

/// <summary>Lets a pup ride on a track without end.</summary>
public class DynamicTrackMovementController : BaseCharacterController
{
    [Authored]
    protected DynamicTrackMovementHandler m_MovementHandler;

    [AliveOrNull]
    public DynamicTrackMovementHandler MovementHandler => IfAlive(m_MovementHandler);

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        MovementHandler?.Initialize(character);
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        MovementHandler?.ManualUpdate(deltaTime);
    }

    public override void Dispose()
    {
        base.Dispose();
        MovementHandler?.Dispose();
    }
}
