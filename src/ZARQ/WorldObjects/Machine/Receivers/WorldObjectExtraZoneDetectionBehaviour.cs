using Engine.Objects;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A second zone that notices pups only while its state lasts.</summary>
public class WorldObjectExtraZoneDetectionBehaviour : WorldObjectBehavior
{
    [Authored]
    protected WorldObjectZoneDetectionReceiver m_ExtraZoneDetectionReceiver;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        IfAlive(m_ExtraZoneDetectionReceiver)?.Initialize(context);
        IfAlive(m_ExtraZoneDetectionReceiver)?.SceneObject.SetActive(false);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_ExtraZoneDetectionReceiver)?.SceneObject.SetActive(true);
        AtEnd(() => IfAlive(m_ExtraZoneDetectionReceiver)?.SceneObject.SetActive(false));
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_ExtraZoneDetectionReceiver)?.Dispose();
    }
}
