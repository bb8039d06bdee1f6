using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Notes whether a thing was broken when its repair began.</summary>
public class FixableActivityCustomDataBehaviour : WorldObjectBehavior
{
    public const string FIXABLE_WAS_BROKEN = "FIXABLE_WAS_BROKEN";

    [Authored]
    protected bool m_TriggerOnActivate;

    [Authored]
    protected bool m_SaveWasBroken;

    [Authored]
    protected bool m_RemoveWasBroken;

    [Authored]
    protected bool m_WasBroken;
}
