using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.StateMachines;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>While it lasts, pups leave their vehicle outside the object's zone.</summary>
public class AmbuloZoneState : WorldObjectState
{
    private CharacterService m_CharacterService;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_CharacterService = Locator.Get<CharacterService>();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_CharacterService = null;
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        TrySwapToCharacterOnFoot(caster.Character);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        TrySwapToCharacterOnFoot(caster.Character);
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        TrySwapToCharacterInVehicle(caster.Character);
    }

    public void TrySwapToCharacterOnFoot(Character character) => TrySwap(character, toOnFoot: true);

    public void TrySwapToCharacterInVehicle(Character character) => TrySwap(character, toOnFoot: false);

    private void TrySwap(Character character, bool toOnFoot)
    {
        if (Alive(character) && character.IsCurrentCharacter && character.IsOnFoot != toOnFoot)
        {
            IfAlive(m_CharacterService)?.TrySwapCharacterForm(toOnFoot, isTransition: false);
        }
    }
}
