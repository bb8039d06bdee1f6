using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.Minigames.YOLF;

/// <summary>Greets Peckora when she is found.</summary>
public sealed class PeckoraFieldBehaviour : ChickenBehaviour
{
    private const string Greeting = "YOLF_DORVO_SURPRISE";

    private bool m_DidPlayVO;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (!m_DidPlayVO && caster.CanTrigger && Locator.Get<TouchNavigationService>() is { IsNavigationEnabled: true })
        {
            m_DidPlayVO = true;
            VOController.PlayVoiceOver(Greeting);
        }
    }
}
