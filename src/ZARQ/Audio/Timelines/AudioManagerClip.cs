using Engine.Motion;
using Engine.Objects;
using Engine.Screen;
using Engine.Sound;
using Roded.Audio;

namespace Roded.Timeline.Audio;

public enum eClipType
{
    REGULAR = 0,
    UI = 1,
    LOOPING = 2,
    MUSIC = 3,
    REGULAR_3D = 4,
    LOOPING_3D = 5,
}

/// <summary>Plays a sound as the game itself would: as an effect, a loop, music, or at a place in the world.</summary>
public sealed class AudioManagerClip : TimelineClip
{
    public eClipType ClipType;
    public SoundClip AudioAsset;
    public SoundClip LoopStart;
    public SoundClip LoopEnd;
    public string LoopingTag = "TimelineLoop";

    /// <summary>This and the next are names that the player knows: references, bound tracks or paths.</summary>
    public string OwnerObject3D = "";

    public string ParentTransform3D = "";
    public bool m_StopLoopingAudioAtEndOfClip;

    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new AudioManagerBehaviour
    {
        ClipType = ClipType,
        Place = player.GetComponentInParent<Canvas>(includeInactive: true) is null ? player.Transform : null,
        AudioAsset = AudioAsset,
        LoopStart = LoopStart,
        LoopEnd = LoopEnd,
        LoopingTag = LoopingTag,
        OwnerObject3D = player.Resolve<SceneObject>(OwnerObject3D),
        ParentTransform3D = player.Resolve<Transform>(ParentTransform3D),
        m_StopLoopingAudioAtEndOfClip = m_StopLoopingAudioAtEndOfClip,
    };
}

/// <inheritdoc cref="AudioManagerClip"/>
public sealed class AudioManagerBehaviour : TimelineBehaviour
{
    public eClipType ClipType;

    /// <summary>The place of the sound; null for a sound of the interface.</summary>
    public Transform Place;

    public SoundClip AudioAsset;
    public SoundClip LoopStart;
    public SoundClip LoopEnd;
    public string LoopingTag;
    public SceneObject OwnerObject3D;
    public Transform ParentTransform3D;
    public bool m_StopLoopingAudioAtEndOfClip;

    protected override void OnStarted()
    {
        if (!Alive(AudioAsset) || AudioManager.Existing is not { } audio)
        {
            return;
        }
        switch (ClipType)
        {
            case eClipType.REGULAR when Alive(Place):
                using (audio.PlaceEffects(Place.Position))
                {
                    audio.PlaySFX(AudioAsset);
                }
                break;
            case eClipType.REGULAR:
                audio.PlaySFX(AudioAsset);
                break;
            case eClipType.UI:
                audio.PlayUISFX(AudioAsset, playOneShot: true);
                break;
            case eClipType.LOOPING:
                audio.PlayLoopingSFX(LoopingTag, LoopStart, AudioAsset, LoopEnd, 1, fadeIn: false);
                break;
            case eClipType.MUSIC:
                audio.PlayMusic(AudioAsset);
                break;
            case eClipType.REGULAR_3D:
                ZARQAudioManager.Instance?.Play3DSFXUnderTransform(OwnerObject3D, ZARQAudioManager.eSfxType.SFX, ParentTransform3D, AudioAsset);
                break;
            case eClipType.LOOPING_3D:
                ZARQAudioManager.Instance?.Play3DLoopingSFXUnderTransform(
                    OwnerObject3D, ZARQAudioManager.eSfxType.SFX, ParentTransform3D, NameOf(LoopStart), NameOf(AudioAsset), NameOf(LoopEnd), LoopingTag);
                break;
        }
    }

    protected override void OnPaused() => Stop();

    protected override void OnStopped() => Stop();

    private static string NameOf(SoundClip clip) => Alive(clip) ? clip.Name : "";

    private void Stop()
    {
        if (!m_StopLoopingAudioAtEndOfClip || AudioManager.Existing is not { } audio)
        {
            return;
        }
        switch (ClipType)
        {
            case eClipType.LOOPING_3D:
                ZARQAudioManager.Existing?.StopLooping3DSFX(LoopingTag, OwnerObject3D);
                break;
            case eClipType.MUSIC:
                audio.StopMusic();
                break;
            case eClipType.LOOPING:
                audio.RemoveLoopingSFX(LoopingTag);
                break;
        }
    }
}
