using ZARQ.Utilities;
using ZARQ.WorldObjects;
using static ZARQ.Characters.GrumoDrillClawController;

namespace ZARQ.Characters;

/// <summary>Grumo brings out the drill or the claw, whichever the thing needs.</summary>
public sealed class GrumoInteractionState : CharacterInteractionState
{
    // The first that a thing has counts.
    private static readonly (eWorldObjectTag Tag, eDrillClawStatus Tool)[] DRILL_CLAW_MAP =
    [
        (eWorldObjectTag.GRUMO_CLAW, eDrillClawStatus.CLAW),
        (eWorldObjectTag.GRUMO_GROUND_DRILL, eDrillClawStatus.DRILL_GROUND),
        (eWorldObjectTag.GRUMO_PECK_DRILL, eDrillClawStatus.DRILL_PECK),
    ];

    public override void OnBegin()
    {
        // The interaction may begin, and even end, within base.OnBegin.
        GameEventDispatcher.AddEventHandler<WorldObjectInteractionGameEvent>(OnInteractionEvent);
        base.OnBegin();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        StopListening();
    }

    public override void Dispose()
    {
        base.Dispose();
        StopListening();
    }

    private void OnInteractionEvent(WorldObjectInteractionGameEvent gameEvent)
    {
        var tools = GetController<GrumoDrillClawController>();
        if (gameEvent.EventType == WorldObjectInteractionGameEvent.eEventType.END)
        {
            IfAlive(tools)?.Hide();
            StopListening();
        }
        else if (gameEvent.EventType == WorldObjectInteractionGameEvent.eEventType.BEGIN && CurrentCharacter is { IsCurrentCharacter: true })
        {
            foreach (var (tag, tool) in DRILL_CLAW_MAP)
            {
                if (Alive(gameEvent.WorldObject) && gameEvent.WorldObject.HasTag(tag))
                {
                    IfAlive(tools)?.Show(tool);
                    return;
                }
            }
        }
    }

    private void StopListening() => GameEventDispatcher.RemoveEventHandler<WorldObjectInteractionGameEvent>(OnInteractionEvent);
}
