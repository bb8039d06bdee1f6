using System.Collections.Generic;
using System.Globalization;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Racing;

/// <summary>The buttons of a race.</summary>
public sealed class PlayerRaceInputHandler : RaceInputHandler
{
    private static readonly CharacterToStuntSFX s_AnyStuntSFX = new() { m_Character = CharacterName.NONE, m_SFXFormat = "ZARQ_Moto_StuntButton_{0}", m_SFXRange = new MinMaxInt(1, 7) };

    private readonly Dictionary<CharacterName, CharacterToStuntSFX> m_CharacterToStuntSFX = new()
    {
        [CharacterName.NONE] = s_AnyStuntSFX,
        [CharacterName.MOTO_FERROX] = new CharacterToStuntSFX { m_Character = CharacterName.MOTO_FERROX, m_SFXFormat = "ZARQ_Moto_VQStuntButton_{0}", m_SFXRange = new MinMaxInt(1, 7) },
    };

    private LoadableUIHandler m_TapLoadableUIHandler;
    private LoadableUIHandler m_BoostLoadableUIHandler;
    private LoadableUIHandler m_RaceStartLoadableUIHandler;
    private LoadableUIHandler m_StuntLoadableUIHandler;
    private CharacterToStuntSFX m_ActiveCharacterSFX;

    [AliveOrNull]
    private RacingBoostTapUIHandler BoostButton => FindButton<RacingBoostTapUIHandler>(m_BoostLoadableUIHandler);

    public static void UpdateVOList(List<VOData> list)
    {
        PrefabVOData.AddVOData(list, eVoiceOverData.VO_MOTORACE_STUNT_RANDOM);
        PrefabVOData.AddVOData(list, eVoiceOverData.VO_MOTORACE_BOOST_RANDOM);
    }

    public override void PrepareForRace(TrackMovementContext context)
    {
        base.PrepareForRace(context);
        m_TapLoadableUIHandler = PrepareTap(eUIHandlerType.RACING_TAP_UI, OnTapLoaded);
        m_BoostLoadableUIHandler = PrepareTap(eUIHandlerType.RACING_BOOST_UI, OnBoostLoaded);
        m_RaceStartLoadableUIHandler = Find(eUIHandlerType.RACING_RACE_START_UI);
        PrepareStunts();
        BoostButton?.Reset();
    }

    public override void PrepareForSandboxFollow(TrackMovementContext context)
    {
        base.PrepareForSandboxFollow(context);
        PrepareStunts();
    }

    public override void Dispose()
    {
        base.Dispose();
        // It is shown before the next race prepares it.
        BoostButton?.Reset();
        CleanupTap(ref m_TapLoadableUIHandler, OnTapFired, OnTapLoaded);
        CleanupTap(ref m_BoostLoadableUIHandler, OnBoostFired, OnBoostLoaded);
        CleanupTap(ref m_StuntLoadableUIHandler, OnStuntFired, OnStuntLoaded);
        (m_RaceStartLoadableUIHandler, m_ActiveCharacterSFX) = (null, null);
    }

    public override void DoBoostEmptying(float duration, float rechargeTime) => BoostButton?.DoBoostEmptying(duration, rechargeTime);

    public override void ResumeBoostEmptying() => BoostButton?.ResumeDischarge();

    public override void SetRaceStartRatio(float ratio) => FindButton<RacingRaceStartUIHandler>(m_RaceStartLoadableUIHandler)?.SetRatio(ratio);

    public override void SetTapUISpeedRatio(float ratio) => FindButton<RacingTapUIHandler>(m_TapLoadableUIHandler)?.SetRatio(ratio);

    public override float GetBoostTimeLeft() => BoostButton?.BoostTimeLeft ?? 0;

    public override void OnTrackStateChanged()
    {
        if (m_TrackMovementContext.PreviousStateId is { } previous && (previous == eTrackMovementStateID.RACE_START || previous == eTrackMovementStateID.BOOST)
            && Locator.Get<UIService>()?.GetLoadedUIHandler<RacingBoostTapUIHandler>(eUIHandlerType.RACING_BOOST_UI) is { } button)
        {
            button.StartBoostCounter(m_TrackMovementContext.CurrentCharacterRaceController?.BoostCooldownDuration ?? 0);
        }
    }

    [AliveOrNull]
    private static T FindButton<T>(LoadableUIHandler stand) where T : UIHandler => IfAlive(stand)?.LoadedUIHandler as T;

    [AliveOrNull]
    private static LoadableUIHandler Find(string handlerType) => Locator.Get<UIService>()?.GetUIHandler(handlerType) as LoadableUIHandler;

    // A button that isn't there yet works as soon as it comes.
    private static LoadableUIHandler PrepareTap(string handlerType, System.Action<UIHandler> onLoaded)
    {
        var stand = Find(handlerType);
        IfAlive(stand)?.WhenLoaded(onLoaded);
        return stand;
    }

    private static void CleanupTap(ref LoadableUIHandler stand, System.Action<UIHandler> onFired, System.Action<UIHandler> onLoaded)
    {
        if (Alive(stand))
        {
            stand.UIHandlerLoaded -= onLoaded;
            stand.LoadedUIHandler?.UIButtonFired -= onFired;
        }
        stand = null;
    }

    private void PrepareStunts()
    {
        m_StuntLoadableUIHandler = PrepareTap(eUIHandlerType.STUNT_TAP_UI, OnStuntLoaded);
        m_ActiveCharacterSFX = m_CharacterToStuntSFX.GetValueOrDefault(m_TrackMovementContext.CurrentCharacter?.CharacterName ?? CharacterName.NONE, s_AnyStuntSFX);
    }

    private void OnTapLoaded(UIHandler button) => Attach(m_TapLoadableUIHandler, button, OnTapFired, OnTapLoaded);

    private void OnBoostLoaded(UIHandler button) => Attach(m_BoostLoadableUIHandler, button, OnBoostFired, OnBoostLoaded);

    private void OnStuntLoaded(UIHandler button) => Attach(m_StuntLoadableUIHandler, button, OnStuntFired, OnStuntLoaded);

    private static void Attach(LoadableUIHandler stand, UIHandler button, System.Action<UIHandler> onFired, System.Action<UIHandler> onLoaded)
    {
        button.UIButtonFired += onFired;
        IfAlive(stand)?.UIHandlerLoaded -= onLoaded;
    }

    private void OnTapFired(UIHandler button) => TriggerAccelerate();

    private void OnBoostFired(UIHandler button)
    {
        VOController.PlayVoiceOver(eVoiceOverData.VO_MOTORACE_BOOST_RANDOM);
        TriggerBoost();
    }

    private void OnStuntFired(UIHandler button)
    {
        VOController.PlayVoiceOver(eVoiceOverData.VO_MOTORACE_STUNT_RANDOM);
        AudioManager.Existing?.PlaySFX(m_ActiveCharacterSFX.GetRandomSFX(), localized: false, delay: 0, volume: 1);
        TriggerStunt();
    }

    /// <summary>The sounds of one pup's stunts.</summary>
    public sealed class CharacterToStuntSFX
    {
        public CharacterName m_Character;
        public string m_SFXFormat;

        /// <summary>The upper end is never used.</summary>
        public MinMaxInt m_SFXRange;

        public string GetRandomSFX() => string.Format(CultureInfo.InvariantCulture, m_SFXFormat, SharedRandom.Range(m_SFXRange.Min, m_SFXRange.Max));
    }
}
