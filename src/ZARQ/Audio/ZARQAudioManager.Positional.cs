using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using Roded.QXV.Debugging;
using ZARQ.Audio;

// Sounds that stand in the world. Each belongs to an owner, by which it is found again and with which it ends.
public sealed partial class ZARQAudioManager
{
    public const int DEFAULT_AUDIO_SOURCE_POOL_SIZE = 5;
    public const int DEFAULT_AUDIO_SOURCE_POOL_MAX_SIZE = 50;
    public const string AUDIO_SOURCE_TEMPLATE_PATH = "3DAudioManager/3DAudioSource";
    public const string LOOPING_SFX_SOURCE_TEMPLATE_PATH = "3DAudioManager/Looping3DSFXHandler";
    public const float MAX_VEHICLE_SFX_3D_DISTANCE = 20;

    private readonly SoundPool<AudioSourceHandler> m_AudioSourcePool
        = new(AUDIO_SOURCE_TEMPLATE_PATH, "Not enough free audio sources! Max audio sources pool limit reached! ({0})");

    private readonly SoundPool<LoopingSFX3DHandler> m_LoopingSFX3DHandlerPool
        = new(LOOPING_SFX_SOURCE_TEMPLATE_PATH, "Not enough free looping 3D SFX handlers! Max pool limit reached: {0}");

    private readonly List<LoopingSFX3D> m_LoopingSFX3Ds = [];

    // The state of the audio manager's switches in the last frame.
    private bool m_3dSFXMuted;
    private bool m_3dMusicMuted;
    private bool m_3dSingleSourceSFXPaused;
    private bool m_3dLoopingSFXPaused;

    /// <summary>The setting that switches a sound off.</summary>
    public enum eSfxType
    {
        SFX = 0,
        MUSIC = 1,
    }

    /// <summary>The sounds of a vehicle's engine, and the loop that they replace.</summary>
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

    public bool CanPlaySFXType(eSfxType type) => AudioManager.Instance is not null && type switch
    {
        eSfxType.SFX => !IsMuted(eSfxType.SFX),
        eSfxType.MUSIC => !IsMuted(eSfxType.MUSIC),
        _ => false,
    };

    public bool CanPlay3DSFX() => CanPlaySFXType(eSfxType.SFX);

    public bool CanPlay3DMusic() => CanPlaySFXType(eSfxType.MUSIC);

    [AliveOrNull]
    public AudioSourceHandler Play3DSFXAtPosition(EngineObject owner, eSfxType type, Vector3 position, string clipName, AudioSourceData settings = null, float delay = 0)
        => CanPlaySFXType(type) ? Play3DSFXAtPosition(owner, type, position, GetSFXClip(clipName), settings, delay) : null;

    [AliveOrNull]
    public AudioSourceHandler Play3DSFXAtPosition(EngineObject owner, eSfxType type, Vector3 position, SoundClip clip, AudioSourceData settings = null, float delay = 0)
        => Play(owner, type, clip, settings, delay, handler => handler.Transform.Position = position);

    [AliveOrNull]
    public AudioSourceHandler Play3DSFXUnderTransform(EngineObject owner, eSfxType type, Transform parent, string clipName, AudioSourceData settings = null)
        => CanPlaySFXType(type) ? Play3DSFXUnderTransform(owner, type, parent, GetSFXClip(clipName), settings) : null;

    [AliveOrNull]
    public AudioSourceHandler Play3DSFXUnderTransform(EngineObject owner, eSfxType type, Transform parent, SoundClip clip, AudioSourceData settings = null)
        => Play(owner, type, clip, settings, 0, handler => handler.Transform.PutUnder(parent));

    /// <summary>Plays a sound unless it is still playing.</summary>
    public void TryPlay3DSFXUnderTransform(EngineObject owner, eSfxType type, Transform parent, string clipName, AudioSourceData settings = null)
        => TryPlayRandom3DSFXUnderTransform([clipName], owner, type, parent, settings);

    public void PlayRandom3DSFXUnderTransform(IReadOnlyList<string> clipNames, EngineObject owner, eSfxType type, Transform parent, AudioSourceData settings = null)
    {
        if (clipNames.Count > 0)
        {
            Play3DSFXUnderTransform(owner, type, parent, clipNames[SharedRandom.Range(0, clipNames.Count)], settings);
        }
    }

    /// <summary>Plays one of the sounds unless one of them is still playing.</summary>
    public void TryPlayRandom3DSFXUnderTransform(IReadOnlyList<string> clipNames, EngineObject owner, eSfxType type, Transform parent, AudioSourceData settings = null)
    {
        foreach (var clipName in clipNames)
        {
            if (Find(clipName, owner).Exists(static handler => handler.AudioSource.IsPlaying))
            {
                return;
            }
        }
        PlayRandom3DSFXUnderTransform(clipNames, owner, type, parent, settings);
    }

    public bool Is3DSFXPlaying(SoundClip clip)
        => m_AudioSourcePool.Any(handler => Alive(handler.AudioSource) && handler.AudioSource.Clip == clip && handler.AudioSource.IsPlaying);

    public void Stop3DSFX(string clipName, EngineObject owner) => Find(clipName, owner).ForEach(handler => handler.ResetHandler(Transform));

    public void SetPauseSingleAudioSourceSFX(string clipName, EngineObject owner, bool isPaused)
        => Find(clipName, owner).ForEach(handler => SetPaused(handler.AudioSource, isPaused));

    public void SetMuteSingleAudioSourceSFX(string clipName, EngineObject owner, bool isMuted)
        => Find(clipName, owner).ForEach(handler => handler.AudioSource.IsMuted = isMuted);

    [AliveOrNull]
    public LoopingSFX3DHandler Play3DLoopingSFXAtPosition(
        EngineObject owner, eSfxType type, Vector3 position, string beginClipName, string loopClipName, string endClipName, string loopName, AudioSourceData settings = null)
        => PlayLoop(owner, type, (beginClipName, loopClipName, endClipName), loopName, settings, handler => handler.Transform.Position = position);

    [AliveOrNull]
    public LoopingSFX3DHandler Play3DLoopingSFXUnderTransform(
        EngineObject owner, eSfxType type, Transform parent, string beginClipName, string loopClipName, string endClipName, string loopName, AudioSourceData settings = null)
        => PlayLoop(owner, type, (beginClipName, loopClipName, endClipName), loopName, settings, handler => handler.Transform.PutUnder(parent));

    /// <summary>Plays a loop unless it is still playing.</summary>
    [AliveOrNull]
    public LoopingSFX3DHandler TryPlay3DLoopingSFXUnderTransform(
        EngineObject owner, eSfxType type, Transform parent, string beginClipName, string loopClipName, string endClipName, string loopName, AudioSourceData settings = null)
        => FindLoops(loopName, owner).Exists(static loop => loop.m_LoopingSFX3DHandler.LoopingAudioSource.IsPlaying) ? null
            : Play3DLoopingSFXUnderTransform(owner, type, parent, beginClipName, loopClipName, endClipName, loopName, settings);

    /// <summary>Stops a loop, and plays its end.</summary>
    public void StopLooping3DSFX(string loopName, EngineObject owner) => FindLoops(loopName, owner).ForEach(static loop => loop.Stop());

    public void StopAllLooping3DSFXUnderTransform(Transform parent)
    {
        CleanLoopingSFX3Ds();
        m_LoopingSFX3Ds.FindAll(loop => loop.m_LoopingSFX3DHandler.Transform.IsChildOf(parent)).ForEach(static loop => loop.Stop());
    }

    public void SetPauseLoopingSFX(string loopName, EngineObject owner, bool isPaused)
        => FindLoops(loopName, owner).ForEach(loop => loop.SetPaused(isPaused));

    /// <summary>Muted so, it stays silent until the same call lets it sound again.</summary>
    public void SetMuteLoopingSFX(string loopName, EngineObject owner, bool isMuted)
    {
        foreach (var loop in FindLoops(loopName, owner))
        {
            if (isMuted)
            {
                loop.Mute(muteOverride: true);
            }
            else
            {
                loop.TryRestoreVolume(force: true);
            }
        }
    }

    public void SetVolumeLoopingSFX(string loopName, EngineObject owner, float volume)
        => FindLoops(loopName, owner).ForEach(loop => loop.m_LoopingSFX3DHandler.SetVolume(volume));

    public void SetPitchLoopingSFX(string loopName, EngineObject owner, float pitch)
        => FindLoops(loopName, owner).ForEach(loop => loop.m_LoopingSFX3DHandler.SetPitch(pitch));

    public bool IsLooping3DSFXPlaying(string loopName, EngineObject owner)
        => FindLoops(loopName, owner).Exists(static loop => loop.IsPlayingOrPaused && !loop.IsPlayingEndAudioSource);

    /// <summary>Lets one sound of a motor take over from another.</summary>
    public void CrossFadeVehicleSFX(sVehicleSFXData vehicleSfxData)
    {
        var data = vehicleSfxData;
        if (Alive(data.SFXObject))
        {
            if (!string.IsNullOrEmpty(data.PreviousSFXTag))
            {
                StopLooping3DSFX(data.PreviousSFXTag, data.SFXObject);
            }
            if (!string.IsNullOrEmpty(data.SFXTag) && !IsLooping3DSFXPlaying(data.SFXTag, data.SFXObject))
            {
                Play3DLoopingSFXUnderTransform(data.SFXObject, eSfxType.SFX, data.SFXObject.Transform, data.BeginSFX, data.LoopSFX, data.EndSFX, data.SFXTag,
                    new AudioSourceData(maxDistance: MAX_VEHICLE_SFX_3D_DISTANCE));
            }
            return;
        }
        if (AudioManager.Instance is not { } audio)
        {
            return;
        }
        if (!string.IsNullOrEmpty(data.PreviousSFXTag))
        {
            if (data.FadeOutTime > 0)
            {
                audio.FadeTime = data.FadeOutTime;
                audio.StopLoopingSFX(data.PreviousSFXTag, fadeOut: true);
            }
            else
            {
                audio.RemoveLoopingSFX(data.PreviousSFXTag);
            }
            audio.ResetFadeTime();
        }
        if (!string.IsNullOrEmpty(data.SFXTag))
        {
            audio.FadeTime = data.FadeInTime;
            audio.PlayLoopingSFX(data.SFXTag, data.BeginSFX, data.LoopSFX, data.EndSFX, 1, fadeIn: string.IsNullOrEmpty(data.BeginSFX) && data.FadeInTime > 0);
            audio.ResetFadeTime();
        }
    }

    private static bool IsMuted(eSfxType type)
        => AudioManager.Existing is { } audio && (type == eSfxType.MUSIC ? audio.IsMusicMuted : audio.IsSFXMuted);

    private static void SetPaused(SoundSource source, bool isPaused)
    {
        if (isPaused)
        {
            source.Pause();
        }
        else
        {
            source.Resume();
        }
    }

    internal static void Report(string problem)
    {
        if (BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Warning("[Audio Manager 3D] " + problem);
        }
    }

    [AliveOrNull]
    private AudioSourceHandler Play(EngineObject owner, eSfxType type, SoundClip clip, AudioSourceData settings, float delay, Action<AudioSourceHandler> place)
    {
        if (!CanPlaySFXType(type))
        {
            return null;
        }
        if (!Alive(clip) || m_AudioSourcePool.Take(Transform, static handler => !handler.AudioSource.IsPlaying) is not { } handler)
        {
            Report("Unable to play 3D SFX: " + (Alive(clip) ? clip.Name : ""));
            return null;
        }
        handler.ResetHandler(Transform);
        (handler.SfxId, handler.SFXType) = (owner, type);
        place(handler);
        if (settings is not null)
        {
            handler.ApplyAudioSourceData(settings);
        }
        handler.AudioSource.IsMuted = false;
        handler.AudioSource.Clip = clip;
        handler.AudioSource.PlayDelayed(delay);
        SetPaused(handler.AudioSource, AudioManager.Existing.IsPausedSFX);
        return handler;
    }

    [AliveOrNull]
    private LoopingSFX3DHandler PlayLoop(
        EngineObject owner, eSfxType type, (string Begin, string Loop, string End) clips, string loopName, AudioSourceData settings, Action<LoopingSFX3DHandler> place)
    {
        if (!CanPlaySFXType(type))
        {
            return null;
        }
        CleanLoopingSFX3Ds();
        if (m_LoopingSFX3DHandlerPool.Take(Transform, handler => !m_LoopingSFX3Ds.Exists(loop => loop.m_LoopingSFX3DHandler == handler)) is not { } handler)
        {
            Report($"Unable to play looping SFX 3D: {clips.Begin}, {clips.Loop}, {clips.End}");
            return null;
        }
        handler.ResetHandler(Transform);
        handler.SFXType = type;
        place(handler);
        if (settings is not null)
        {
            handler.ApplyAudioSourceData(settings);
        }
        // Without a clip of its own a loop has no beginning, or no end.
        SoundSource Load(SoundSource source, string clipName)
        {
            source.Clip = string.IsNullOrEmpty(clipName) ? null : GetSFXClip(clipName);
            return Alive(source.Clip) ? source : null;
        }
        Load(handler.LoopingAudioSource, clips.Loop);
        var sound = new LoopingSFX(loopName, Load(handler.BeginAudioSource, clips.Begin), handler.LoopingAudioSource, Load(handler.EndAudioSource, clips.End), 1);
        sound.RestoreVolume();
        sound.Play();
        var loop = new LoopingSFX3D { m_LoopingSFX = sound, m_LoopingSFX3DHandler = handler, m_SfxId = owner };
        loop.SetPaused(AudioManager.Existing.IsPausedLoopingSFX);
        m_LoopingSFX3Ds.Add(loop);
        return handler;
    }

    private void RefillPools()
    {
        m_AudioSourcePool.Refill(Transform);
        m_LoopingSFX3DHandlerPool.Refill(Transform);
    }

    private List<AudioSourceHandler> Find(string clipName, EngineObject owner)
        => !Alive(owner) ? [] : [.. m_AudioSourcePool.Where(handler => handler.SfxId == owner && Alive(handler.AudioSource.Clip) && handler.AudioSource.Clip.Name == clipName)];

    private List<LoopingSFX3D> FindLoops(string loopName, EngineObject owner)
    {
        CleanLoopingSFX3Ds();
        return !Alive(owner) ? [] : m_LoopingSFX3Ds.FindAll(loop => loop.m_SfxId == owner && loop.m_LoopingSFX.Tag == loopName);
    }

    // A loop that was stopped keeps its sources until its end has sounded; one whose owner is gone breaks off.
    private void CleanLoopingSFX3Ds()
    {
        for (var i = m_LoopingSFX3Ds.Count - 1; i >= 0; i--)
        {
            var loop = m_LoopingSFX3Ds[i];
            var handler = loop.m_LoopingSFX3DHandler;
            if (Alive(handler) && ((!loop.m_IsStopped && Alive(loop.m_SfxId)) || loop.IsPlayingEndAudioSource))
            {
                continue;
            }
            m_LoopingSFX3Ds.RemoveAt(i);
            if (Alive(handler))
            {
                handler.ResetHandler(Transform);
            }
        }
    }

    private void FollowAudioManager()
    {
        if (AudioManager.Existing is not { } audio)
        {
            return;
        }
        FollowMute(eSfxType.SFX, ref m_3dSFXMuted, audio.IsSFXMuted);
        FollowMute(eSfxType.MUSIC, ref m_3dMusicMuted, audio.IsMusicMuted);
        if (m_3dSingleSourceSFXPaused != audio.IsPausedSFX)
        {
            m_3dSingleSourceSFXPaused = audio.IsPausedSFX;
            foreach (var handler in m_AudioSourcePool)
            {
                SetPaused(handler.AudioSource, audio.IsPausedSFX);
            }
        }
        if (m_3dLoopingSFXPaused != audio.IsPausedLoopingSFX)
        {
            m_3dLoopingSFXPaused = audio.IsPausedLoopingSFX;
            CleanLoopingSFX3Ds();
            m_LoopingSFX3Ds.ForEach(loop => loop.SetPaused(audio.IsPausedLoopingSFX));
        }
        CleanLoopingSFX3Ds();
    }

    private void FollowMute(eSfxType type, ref bool wasMuted, bool isMuted)
    {
        if (wasMuted != isMuted)
        {
            wasMuted = isMuted;
            SetMuteAll3DSFXs(type, isMuted);
        }
    }

    private void SetMuteAll3DSFXs(eSfxType type, bool isMuted)
    {
        foreach (var handler in m_AudioSourcePool)
        {
            if (handler.SFXType == type)
            {
                handler.AudioSource.IsMuted = isMuted;
            }
        }
        CleanLoopingSFX3Ds();
        foreach (var loop in m_LoopingSFX3Ds)
        {
            if (loop.m_LoopingSFX3DHandler.SFXType != type)
            {
                continue;
            }
            if (isMuted)
            {
                loop.Mute();
            }
            else
            {
                loop.TryRestoreVolume();
            }
        }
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

        public AudioSourceData() : this(false)
        {
        }
    }

    /// <summary>A loop that sounds in the world.</summary>
    public sealed class LoopingSFX3D
    {
        public LoopingSFX m_LoopingSFX;
        public LoopingSFX3DHandler m_LoopingSFX3DHandler;
        public EngineObject m_SfxId;

        /// <summary>Only this sound has been muted.</summary>
        public bool m_IsMuteOverriden;

        public bool m_IsStopped;

        public bool IsPlayingOrPaused => Alive(m_LoopingSFX3DHandler) && m_LoopingSFX3DHandler.IsLoopingSFXPlayingOrPaused;

        public bool IsPlayingEndAudioSource => Alive(m_LoopingSFX3DHandler) && m_LoopingSFX3DHandler.IsEndAudioSourcePlaying;

        public void Mute(bool muteOverride = false)
        {
            m_IsMuteOverriden |= muteOverride;
            m_LoopingSFX.Mute();
        }

        public void TryRestoreVolume(bool force = false)
        {
            if (force || !m_IsMuteOverriden)
            {
                m_IsMuteOverriden = false;
                m_LoopingSFX.RestoreVolume();
            }
        }

        public void SetPaused(bool isPaused)
        {
            if (isPaused)
            {
                m_LoopingSFX.Pause();
            }
            else
            {
                m_LoopingSFX.Resume();
            }
        }

        public void Stop()
        {
            m_IsStopped = true;
            m_LoopingSFX.Stop();
        }
    }
}
