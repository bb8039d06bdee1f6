using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Zones;
using static ZARQ.Characters.CarStatusController;

namespace ZARQ.WorldObjects;

/// <summary>Turns vehicles golden, with a golden trail.</summary>
public sealed class GoldSurfaceBehaviour : SurfaceBehaviour
{
    private const float GOLD_INTENSTIY = 1.73f;

    [Authored]
    private float m_StatusDuration;

    [Authored]
    private bool m_TriggerOnlyForCurrentCharacter;

    protected override eCarStatus CarStatusToApply => eCarStatus.GOLD;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (GetCharacterData(caster) is { CanCharacterTriggerVehicleVFX: true } data && (!m_TriggerOnlyForCurrentCharacter || data.m_Character.IsCurrentCharacter))
        {
            StartEffect(data);
        }
    }

    protected override void StartEffect(CharacterData data)
    {
        base.StartEffect(data);
        data.m_Character.GetCharacterController<CharacterTrailFXController>()?.TriggerTrailVFX(eTrailVFXType.GoldPile, m_StatusDuration);
        SetCarStatus(data);
    }

    protected override void SetCarStatus(CharacterData data)
    {
        base.SetCarStatus(data);
        if (data.m_Character.CharacterDefinition is { } definition)
        {
            Cover(data, m_StatusDuration, GOLD_INTENSTIY, definition.GoldColour);
        }
    }
}
