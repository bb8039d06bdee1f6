using Engine.Motion;
using Roded.Audio.Voiceovers.Assets;
using ZARQ.Ftux;

namespace Roded.Timeline.Audio;

/// <summary>Speaks a line of the game, another one in the tutorial, and none of a kind that is switched off.</summary>
public sealed class ZARQVoiceoverClip : VoiceoverClip
{
    public VoiceoverResource VOClipIfFtux;

    /// <summary>An <see cref="eVOType"/>.</summary>
    public string m_VOType = eVOType.NONE;

    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new ZARQVoiceoverBehaviour
    {
        VOClip = Lessons.IsInProgress && Alive(VOClipIfFtux) ? VOClipIfFtux : VOClip,
        VOType = m_VOType,
    };
}

/// <inheritdoc cref="ZARQVoiceoverClip"/>
public sealed class ZARQVoiceoverBehaviour : VoiceoverBehaviour
{
    public string VOType = eVOType.NONE;

    protected override void OnStarted()
    {
        if (Alive(VOClip) && VOController.CanPlayVOType(VOType))
        {
            VOController.PlayVoiceOver(VOClip);
        }
    }
}
