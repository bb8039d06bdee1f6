using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a baby animal pop out and walk off when a pup bumps into the right spot.</summary>
public class AnimalPayoffBehavior : WorldObjectTriggerBehaviour
{
    [Authored]
    protected BabyTurtlePayoffController m_AnimalPayoffController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        IfAlive(m_AnimalPayoffController)?.Initialize();
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_AnimalPayoffController)?.Dispose();
    }

    protected override void DoTrigger()
    {
        base.DoTrigger();
        IfAlive(m_AnimalPayoffController)?.PlaySequence();
    }
}
