using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Ftux;

/// <summary>Lirra lifts away what has blocked the road.</summary>
public sealed class FtuxRemoveBarrierState : FtuxState
{
    private FTUXBarricades m_Barricades;
    private CharacterService m_CharacterService;

    public override void OnBegin()
    {
        base.OnBegin();
        SetTouches(false);
        m_Barricades = IfAlive(Locator.Get<SandboxAreaService>()?.GetFtuxSandboxAreaHandler())?.GetFtuxObjectOfType<FTUXBarricades>();
        m_CharacterService = Locator.Get<CharacterService>();
        if (!Alive(m_Barricades))
        {
            OnEnd();
        }
        else if (m_CharacterService.AreAllLoadersDone() && Alive(m_CharacterService.GetCharacter(CharacterID.LirraInVehicle)))
        {
            PlaySequence();
        }
        else
        {
            m_CharacterService.OnCharacterLoadedAndInitialized += PlaySequence;
            AtEnd(() => IfAlive(m_CharacterService)?.OnCharacterLoadedAndInitialized -= PlaySequence);
            m_CharacterService.LoadOtherCharacter(CharacterName.LIRRA, null, showLoadingIcon: false);
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            GetFtuxController<FtuxController>()?.SetAreas(false);
        }
    }

    private void PlaySequence()
    {
        m_CharacterService.OnCharacterLoadedAndInitialized -= PlaySequence;
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_BARRIER_REMOVAL_SEQUENCE);
        SFX.Play("ZARQ_FTUX_LirraBarrier");
        m_Barricades.PlaySequence(OnEnd);
        AtEnd(() => IfAlive(m_Barricades)?.ClearCallbacks());
    }
}
