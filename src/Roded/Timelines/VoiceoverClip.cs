/*
 * Plays a voice line once as its clip starts, through a behaviour that receives the line from the
 * clip. Without a line or an existing manager it stays silent.
 */
using Engine.Motion;
using Roded.Audio.Voiceovers;
using Roded.Audio.Voiceovers.Assets;

namespace Roded.Timeline.Audio;

/// <summary>Speaks a line.</summary>
public class VoiceoverClip : TimelineClip
{
    public VoiceoverResource VOClip;

    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new VoiceoverBehaviour { VOClip = VOClip };
}

/// <inheritdoc cref="VoiceoverClip"/>
public class VoiceoverBehaviour : TimelineBehaviour
{
    public VoiceoverResource VOClip;

    protected override void OnStarted()
    {
        if (Alive(VOClip))
        {
            VoiceoverManager.Existing?.Play(VOClip);
        }
    }
}
