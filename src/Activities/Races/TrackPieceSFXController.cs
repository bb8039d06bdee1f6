using System;
using System.Collections.Generic;
using Engine;
using Engine.Objects;
using Roded.Audio;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Racing;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>The sounds of a track where the current pup rides: some are played once at a place, others all the way between two places.</summary>
public sealed class TrackPieceSFXController : WorldObjectBaseController
{
    [Authored]
    private List<TrackPieceSFXData> m_TrackPieceSFXDatas = [];

    private bool m_IsEnabled;
    private CharacterRaceController m_CharacterRaceController;
    private VehicleSFXController m_VehicleSfxController;

    // The sounds of the piece of track on which the pup is.
    private TrackPieceSFXData m_CurrentSFXData;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        Hear<SandboxModeGameEvent>(OnSandboxRaceModeChange);
    }

    public override void Dispose()
    {
        SetEnabled(false);
        base.Dispose();
    }

    public void SetEnabled(bool enable)
    {
        if (!enable)
        {
            m_IsEnabled = false;
            ResetSFXData(m_CurrentSFXData);
            m_CurrentSFXData = null;
            DetachCurrentCharacterControllers();
            return;
        }
        if (m_IsEnabled || Locator.Get<CharacterService>()?.CurrentCharacter is not { } pup)
        {
            return;
        }
        DetachCurrentCharacterControllers();
        m_CharacterRaceController = pup.GetCharacterController<CharacterRaceController>();
        m_VehicleSfxController = pup.GetCharacterController<VehicleSFXController>();
        if (Alive(m_CharacterRaceController) && m_CharacterRaceController.Vehicle is { } vehicle)
        {
            vehicle.OnCurrentTrackUpdated += OnCurrentTrackUpdated;
            m_IsEnabled = true;
        }
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (m_CurrentSFXData is not null && !AudioManager.IsInstanceNull)
        {
            PlaySFXBasedOnRatio();
        }
    }

    private void OnCurrentTrackUpdated()
    {
        if (!Alive(m_CharacterRaceController))
        {
            EngineLog.Error("Character Race Controller is null but callback is still attached. This shouldn't happen");
            return;
        }
        var piece = TrackPathHelper.GetTrackPieceComponent(m_CharacterRaceController.Vehicle?.CurrentTrackPath);
        var found = m_TrackPieceSFXDatas.Find(data => data.TrackPieceComponent == piece);
        if (m_CurrentSFXData is not null && m_CurrentSFXData != found)
        {
            ResetSFXData(m_CurrentSFXData);
            m_CurrentSFXData = null;
        }
        m_CurrentSFXData = found ?? m_CurrentSFXData;
    }

    private void PlaySFXBasedOnRatio()
    {
        var vehicle = IfAlive(m_CharacterRaceController)?.Vehicle as ZARQVehicleBase;
        var (progress, isTowardEnd) = Alive(vehicle) ? (vehicle.RatioOnTrack, vehicle.IsMovingTowardEnd) : (0, false);
        foreach (var sound in m_CurrentSFXData.PerSfxDatas)
        {
            if (!sound.UseBothWay && isTowardEnd == sound.UseReverseRatio)
            {
                continue;
            }
            // The distance is measured from the start of the piece, so it falls when the pup comes from the end.
            var isBackward = sound.UseReverseRatio && !isTowardEnd;
            var ratio = isBackward ? 1 - progress : progress;
            // One sound in a frame, so that two at the same place follow each other.
            if (sound.IsLoopingSFX ? CheckLoopingSFX(sound, IsReached(sound.PlaySFXRatio), IsReached(sound.LoopEndRatio)) : CheckOneShotSFX(sound, IsReached(sound.PlaySFXRatio)))
            {
                return;
            }

            bool IsReached(float at) => isBackward ? ratio <= at : ratio >= at;
        }
    }

    private bool CheckOneShotSFX(PerSFXData sound, bool isReached)
    {
        if (sound.PlayedSFX || !isReached)
        {
            return false;
        }
        var name = sound.OneShotSFXCharacterOverrides.GetValueOrDefault(m_CharacterRaceController.Character.CharacterName, sound.SFXToPlay);
        AudioManager.Instance.PlaySFX(sound.IsStringFormat ? string.Format(name, Engine.Numbers.SharedRandom.Range(sound.IndexValues.Min, sound.IndexValues.Max)) : name, volume: 1);
        return sound.PlayedSFX = true;
    }

    private bool CheckLoopingSFX(PerSFXData sound, bool isStartReached, bool isEndReached)
    {
        var audio = AudioManager.Instance;
        if (sound.IsMovingSFX && sound.PlayedSFX && !sound.PlayedEndSFX && Alive(m_VehicleSfxController))
        {
            var isHeard = audio.LoopingSFXs.ContainsKey(sound.LoopSFXTag);
            if (isHeard && m_VehicleSfxController.IsNotPlayingMoveSFX)
            {
                audio.RemoveLoopingSFX(sound.LoopSFXTag);
            }
            else if (!isHeard && !m_VehicleSfxController.IsNotPlayingMoveSFX)
            {
                PlayLoop(sound);
            }
        }
        if (!sound.PlayedSFX && isStartReached)
        {
            PlayLoop(sound);
            ToggleVehicleSFXController(sound, false);
            return sound.PlayedSFX = true;
        }
        if (!sound.PlayedEndSFX && isEndReached)
        {
            audio.StopLoopingSFX(sound.LoopSFXTag, fadeOut: false);
            ToggleVehicleSFXController(sound, true);
            return sound.PlayedEndSFX = true;
        }
        return false;
    }

    private static void PlayLoop(PerSFXData sound)
        => AudioManager.Instance.PlayLoopingSFX(sound.LoopSFXTag, sound.LoopStartSFX, sound.SFXToPlay, sound.LoopEndSFX, 1, fadeIn: false);

    // While the track is heard, the motor only hums.
    private void ToggleVehicleSFXController(PerSFXData sound, bool enabled)
    {
        if (!sound.ToggleVehicleSFX || !Alive(m_VehicleSfxController))
        {
            return;
        }
        if (!enabled)
        {
            m_VehicleSfxController.StopAllSFX(fadeOut: false);
        }
        m_VehicleSfxController.ForceIdleSFX = !enabled;
        m_VehicleSfxController.Play();
    }

    private void ResetSFXData(TrackPieceSFXData data)
    {
        if (data is null || AudioManager.IsInstanceNull)
        {
            return;
        }
        foreach (var sound in data.PerSfxDatas)
        {
            // A pup that leaves in the middle of a piece gets the sound of its own motor back.
            if (sound.IsLoopingSFX && sound.PlayedSFX && !sound.PlayedEndSFX)
            {
                ToggleVehicleSFXController(sound, true);
            }
            (sound.PlayedSFX, sound.PlayedEndSFX) = (false, false);
            if (sound.IsLoopingSFX)
            {
                AudioManager.Instance.RemoveLoopingSFX(sound.LoopSFXTag);
            }
        }
    }

    private void DetachCurrentCharacterControllers()
    {
        if (Alive(m_CharacterRaceController))
        {
            m_CharacterRaceController.Vehicle?.OnCurrentTrackUpdated -= OnCurrentTrackUpdated;
        }
        (m_CharacterRaceController, m_VehicleSfxController) = (null, null);
    }

    private void OnSandboxRaceModeChange(SandboxModeGameEvent mode)
    {
        if (mode.NewSandboxMode == SandboxModeGameEvent.SandboxMode.Racing)
        {
            SetEnabled(true);
        }
        else if (mode.NewSandboxMode == SandboxModeGameEvent.SandboxMode.Sandbox && m_IsEnabled)
        {
            m_TrackPieceSFXDatas.ForEach(ResetSFXData);
            SetEnabled(false);
        }
    }

    /// <summary>The sounds of one piece.</summary>
    [Serializable]
    public sealed class TrackPieceSFXData
    {
        [Authored]
        private TrackPieceComponent m_TrackPieceComponent;

        [Authored]
        private List<PerSFXData> m_PerSfxDatas = [];

        public TrackPieceComponent TrackPieceComponent => m_TrackPieceComponent;

        public List<PerSFXData> PerSfxDatas => m_PerSfxDatas;
    }

    /// <summary>A sound, and where it is heard. Ratios are shares of the way over the piece, from where one comes.</summary>
    [Serializable]
    public sealed class PerSFXData
    {
        /// <summary>Whether the sound lasts from one place to another.</summary>
        [Authored]
        private bool m_IsLoopingSFX;

        [Authored]
        private bool m_ToggleVehicleSFX = true;

        [Authored]
        private float m_PlaySFXRatio;

        [Authored]
        private string m_LoopSFXTag = "";

        [Authored]
        private float m_LoopEndRatio;

        [Authored]
        private string m_LoopStartSFX = "";

        /// <summary>Whether the name has a gap for a number.</summary>
        [Authored]
        private bool m_IsStringFormat;

        /// <summary>The last one doesn't come.</summary>
        [Authored]
        private MinMaxInt m_Index;

        [Authored]
        private string m_SFXToPlay = "";

        /// <summary>Other sounds for some pups.</summary>
        [Authored]
        private Dictionary<CharacterName, string> m_OneShotCharacterSFXOverrides = [];

        [Authored]
        private string m_LoopEndSFX = "";

        [Authored]
        private bool m_UseBothWay = true;

        /// <summary>Its places are counted from the start of the piece, wherever one comes from.</summary>
        [Authored]
        private bool m_UseReverseRatio;

        /// <summary>Whether it is only played while the vehicle moves.</summary>
        [Authored]
        private bool m_IsMovingSFX;

        public bool IsLoopingSFX => m_IsLoopingSFX;

        public bool ToggleVehicleSFX => m_ToggleVehicleSFX;

        public float PlaySFXRatio => m_PlaySFXRatio;

        public string LoopSFXTag => m_LoopSFXTag;

        public float LoopEndRatio => m_LoopEndRatio;

        public string LoopStartSFX => m_LoopStartSFX;

        public bool IsStringFormat => m_IsStringFormat;

        public MinMaxInt IndexValues => m_Index;

        public string SFXToPlay => m_SFXToPlay;

        public Dictionary<CharacterName, string> OneShotSFXCharacterOverrides => m_OneShotCharacterSFXOverrides;

        public string LoopEndSFX => m_LoopEndSFX;

        public bool UseBothWay => m_UseBothWay;

        public bool UseReverseRatio => m_UseReverseRatio;

        public bool IsMovingSFX => m_IsMovingSFX;

        public bool PlayedSFX { get; set; }

        public bool PlayedEndSFX { get; set; }
    }
}
