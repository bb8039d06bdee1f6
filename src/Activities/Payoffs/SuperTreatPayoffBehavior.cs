using System.Collections;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows a super treat when a pup bumps into the right spot.</summary>
public class SuperTreatPayoffBehavior : WorldObjectTriggerBehaviour
{
    [Authored]
    protected WorldObject m_SuperTreatWorldObject;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        IfAlive(m_SuperTreatWorldObject)?.Initialize();
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_SuperTreatWorldObject)?.Dispose();
    }

    protected override void DoTrigger()
    {
        base.DoTrigger();
        if (!Alive(m_SuperTreatWorldObject))
        {
            return;
        }
        m_SuperTreatWorldObject.SetObjectActive(true);
        m_SuperTreatWorldObject.GetController<TreatController>()?.Deserialize(new Hashtable
        {
            [TreatController.ALWAYS_SPAWN_KEY] = true,
            [TreatController.IS_SUPER_TREAT_KEY] = true,
            [TreatController.FORCE_SPAWN_KEY] = true,
            [TreatController.SKIP_CRATE_PAYOFF_KEY] = true,
        });
    }
}
