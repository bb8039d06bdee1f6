using Engine.Motion;
using Engine.Objects;
using Engine.Sound;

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
    public SoundClip AudioAsset;
    public SoundClip LoopStart;
    public SoundClip LoopEnd;
    public string LoopingTag;
    public SceneObject OwnerObject3D;
    public Transform ParentTransform3D;
    public bool m_StopLoopingAudioAtEndOfClip;
}
