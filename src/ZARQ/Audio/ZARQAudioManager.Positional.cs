using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using ZARQ.Audio;

// Sounds that stand in the world. Each belongs to an owner, by which it is found again and with which it ends.
public sealed partial class ZARQAudioManager
{
    public const int DEFAULT_AUDIO_SOURCE_POOL_SIZE = 5;
    public const int DEFAULT_AUDIO_SOURCE_POOL_MAX_SIZE = 50;
    public const string AUDIO_SOURCE_TEMPLATE_PATH = "3DAudioManager/3DAudioSource";
    public const string LOOPING_SFX_SOURCE_TEMPLATE_PATH = "3DAudioManager/Looping3DSFXHandler";
    public const float MAX_VEHICLE_SFX_3D_DISTANCE = 20;

    /// <summary>Whose switch silences it.</summary>
    public enum eSfxType
    {
        SFX = 0,
        MUSIC = 1,
    }

    /// <summary>The sounds of a vehicle's motor, and what they take over from.</summary>
    public struct sVehicleSFXData
    {
        public string BeginSFX;
        public string LoopSFX;
        public string EndSFX;
        public string SFXTag;
        public string PreviousSFXTag;

        /// <summary>Where there is one the motor is heard from there, or else everywhere.</summary>
        public SceneObject SFXObject;

        public float FadeInTime;
        public float FadeOutTime;
    }

    public bool CanPlaySFXType(eSfxType type) => false;

    public bool CanPlay3DSFX() => false;

    public bool CanPlay3DMusic() => false;

    [AliveOrNull]
    public AudioSourceHandler Play3DSFXAtPosition(EngineObject owner, eSfxType type, Vector3 position, string clipName, AudioSourceData settings = null, float delay = 0) => null;

    [AliveOrNull]
    public AudioSourceHandler Play3DSFXAtPosition(EngineObject owner, eSfxType type, Vector3 position, SoundClip clip, AudioSourceData settings = null, float delay = 0) => null;

    [AliveOrNull]
    public AudioSourceHandler Play3DSFXUnderTransform(EngineObject owner, eSfxType type, Transform parent, string clipName, AudioSourceData settings = null) => null;

    [AliveOrNull]
    public AudioSourceHandler Play3DSFXUnderTransform(EngineObject owner, eSfxType type, Transform parent, SoundClip clip, AudioSourceData settings = null) => null;

    /// <summary>Not while it still sounds.</summary>
    public void TryPlay3DSFXUnderTransform(EngineObject owner, eSfxType type, Transform parent, string clipName, AudioSourceData settings = null)
    {
    }

    public void PlayRandom3DSFXUnderTransform(IReadOnlyList<string> clipNames, EngineObject owner, eSfxType type, Transform parent, AudioSourceData settings = null)
    {
    }

    /// <summary>Not while one of them still sounds.</summary>
    public void TryPlayRandom3DSFXUnderTransform(IReadOnlyList<string> clipNames, EngineObject owner, eSfxType type, Transform parent, AudioSourceData settings = null)
    {
    }

    public bool Is3DSFXPlaying(SoundClip clip) => false;

    public void Stop3DSFX(string clipName, EngineObject owner)
    {
    }

    public void SetPauseSingleAudioSourceSFX(string clipName, EngineObject owner, bool isPaused)
    {
    }

    public void SetMuteSingleAudioSourceSFX(string clipName, EngineObject owner, bool isMuted)
    {
    }

    [AliveOrNull]
    public LoopingSFX3DHandler Play3DLoopingSFXAtPosition(
        EngineObject owner, eSfxType type, Vector3 position, string beginClipName, string loopClipName, string endClipName, string loopName, AudioSourceData settings = null) => null;

    [AliveOrNull]
    public LoopingSFX3DHandler Play3DLoopingSFXUnderTransform(
        EngineObject owner, eSfxType type, Transform parent, string beginClipName, string loopClipName, string endClipName, string loopName, AudioSourceData settings = null) => null;

    /// <summary>Not while it still sounds.</summary>
    [AliveOrNull]
    public LoopingSFX3DHandler TryPlay3DLoopingSFXUnderTransform(
        EngineObject owner, eSfxType type, Transform parent, string beginClipName, string loopClipName, string endClipName, string loopName, AudioSourceData settings = null) => null;

    /// <summary>Its end is still heard.</summary>
    public void StopLooping3DSFX(string loopName, EngineObject owner)
    {
    }

    public void StopAllLooping3DSFXUnderTransform(Transform parent)
    {
    }

    public void SetPauseLoopingSFX(string loopName, EngineObject owner, bool isPaused)
    {
    }

    public void SetMuteLoopingSFX(string loopName, EngineObject owner, bool isMuted)
    {
    }

    public void SetVolumeLoopingSFX(string loopName, EngineObject owner, float volume)
    {
    }

    public void SetPitchLoopingSFX(string loopName, EngineObject owner, float pitch)
    {
    }

    public bool IsLooping3DSFXPlaying(string loopName, EngineObject owner) => false;

    public void CrossFadeVehicleSFX(sVehicleSFXData vehicleSfxData)
    {
    }

    /// <summary>How a sound in the world is heard.</summary>
    public sealed class AudioSourceData(
        bool isLooping = false,
        float volume = 1,
        float spatialBlend = 1,
        float minDistance = 1,
        float maxDistance = 100,
        Rolloff volumeRolloffMode = Rolloff.Linear,
        float spread = 75,
        bool useLowPassFilter = true)
    {
        public bool m_IsLooping = isLooping;
        public float m_Volume = volume;

        /// <summary>0 sounds the same everywhere, 1 comes from its place.</summary>
        public float m_SpatialBlend = spatialBlend;

        public Rolloff m_VolumeRolloffMode = volumeRolloffMode;
        public float m_MinDistance = minDistance;
        public float m_MaxDistance = maxDistance;
        public bool m_UseLowPassFilter = useLowPassFilter;

        /// <summary>In degrees.</summary>
        public float m_Spread = spread;
    }

    /// <summary>A loop that sounds in the world.</summary>
    public sealed class LoopingSFX3D
    {
        public LoopingSFX m_LoopingSFX;
        public LoopingSFX3DHandler m_LoopingSFX3DHandler;
        public EngineObject m_SfxId;
        public bool m_IsMuteOverriden;
        public bool m_IsStopped;
    }
}
