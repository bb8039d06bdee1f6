using Engine.Motion;
using Roded.Audio.Voiceovers.Assets;

namespace Roded.Timeline.Audio;

/// <summary>Speaks a line of the game, another one in the tutorial, and none of a kind that is switched off.</summary>
public sealed class ZARQVoiceoverClip : VoiceoverClip
{
    public VoiceoverResource VOClipIfFtux;

    /// <summary>An <see cref="eVOType"/>.</summary>
    public string m_VOType = eVOType.NONE;

    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new ZARQVoiceoverBehaviour { VOClip = VOClip, VOType = m_VOType };
}

/// <inheritdoc cref="ZARQVoiceoverClip"/>
public sealed class ZARQVoiceoverBehaviour : VoiceoverBehaviour
{
    public string VOType = eVOType.NONE;
}
