using Engine.Films;
using Engine.Objects;
using Roded.Debugging;
using Roded.UI;
using Roded.Videos;
using Roded.Videos.Assets;

namespace Roded.RodedNetwork.Hub;

/// <summary>Plays the film of a popup on a picture in it.</summary>
public sealed class RodedNetworkVideoPlayer : SceneComponent
{
    [Authored, Needed]
    private RodedVideoPlayer m_Player;

    [Authored, Needed]
    private VideoPlayer m_Film;

    [Authored, Needed]
    private ZUIImage m_Screen;

    public RodedVideoPlayer Player => m_Player;

    public void ShowVideoAd(CachedAd ad)
    {
        if (ad?.Video is not { } video)
        {
            Devorni.LogError("No video or ad available");
            return;
        }
        m_Player.PlaybackStarted += OnPlaybackStarted;
        m_Player.Play(video.VideoResource);
    }

    public void StopVideoPlayback() => m_Player.Stop();

    private void OnPlaybackStarted(VideoResource resource)
    {
        m_Player.PlaybackStarted -= OnPlaybackStarted;
        m_Screen.SetTexture(m_Film.Texture);
    }
}
