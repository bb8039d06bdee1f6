using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Says other lines beside a castle that has its first tower.</summary>
public class CastleCrafterNearItemVOBehaviour : WorldObjectBehavior
{
    [Authored]
    private CastleCrafterBehaviour _castleCrafter;

    [Authored]
    private ZonePlayVOBehavior _nonePlacedVO;

    [Authored]
    private ZonePlayVOBehavior _anyPlacedVO;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Alive(_castleCrafter))
        {
            IfAlive(_castleCrafter.CurrentLevel < 1 ? _nonePlacedVO : _anyPlacedVO)?.TriggerBehavior();
        }
    }
}
