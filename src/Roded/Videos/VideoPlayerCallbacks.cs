/*
 * Carries a caller's handlers to the screen that plays the film: VideoPlayerView finds the object
 * among its flow parameters and adds each handler to its player. A handler left null adds nothing,
 * since combining a delegate with null changes nothing.
 */
using System;
using Roded.Videos.Assets;

namespace Roded.Videos;

/// <summary>Callbacks of a film that is played on a screen of its own.</summary>
public sealed class VideoPlayerCallbacks
{
    public Action<VideoResource, VideoPlayerErrorType> ErrorReceived { get; set; }
    public Action<VideoResource, long> FrameReady { get; set; }
    public Action<VideoResource> FrameDropped { get; set; }
    public Action<VideoResource> PlaybackCompleted { get; set; }
    public Action<VideoResource> PlaybackLooped { get; set; }
    public Action<VideoResource> PlaybackSkipped { get; set; }
    public Action<VideoResource> PlaybackStarted { get; set; }
    public Action<VideoResource> PrepareCompleted { get; set; }
    public Action<VideoResource> SeekCompleted { get; set; }
}
