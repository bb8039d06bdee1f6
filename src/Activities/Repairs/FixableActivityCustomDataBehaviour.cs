using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Notes for telemetry whether a thing was broken when its repair began.</summary>
public class FixableActivityCustomDataBehaviour : SelfTriggeringBehavior
{
    public const string FIXABLE_WAS_BROKEN = "FIXABLE_WAS_BROKEN";

    [Authored]
    protected bool m_SaveWasBroken;

    [Authored]
    protected bool m_RemoveWasBroken;

    [Authored]
    protected bool m_WasBroken;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (CurrentWorldObject?.WorldObjectData is not { } data)
        {
            return;
        }
        if (m_SaveWasBroken)
        {
            data.SetCustomData(FIXABLE_WAS_BROKEN, m_WasBroken.ToString());
        }
        else if (m_RemoveWasBroken)
        {
            data.RemoveCustomData(FIXABLE_WAS_BROKEN);
        }
    }
}
