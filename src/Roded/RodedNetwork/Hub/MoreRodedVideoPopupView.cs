/*
 * Fills the popup for one game with a looping film and decides when it pauses. TakeCreative turns
 * the downloaded file into a VideoResource inside the CachedAd, and ShowCreative hands that to the
 * player. From then on the film follows the focus of the current view, the age gate and the store
 * page. Release takes back these subscriptions.
 */
using System.IO;
using Engine.Films;
using Engine.Objects;
using Roded.Flow;
using Roded.Patterns.Observer;
using Roded.RodedNetwork.Creatives;
using Roded.Videos.Assets;

namespace Roded.RodedNetwork.Hub;

/// <summary>One game with a film that begins again and again. It waits while somebody looks at something else.</summary>
public class MoreRodedVideoPopupView : MoreRodedPopupView
{
    [Authored, Needed]
    private RodedNetworkVideoPlayer m_VideoPlayer;

    public override bool ShouldTurnOffInGameCameras => true;

    protected override TappableHubAsset AssetType => TappableHubAsset.Vid;

    protected override ConfigURIs Creatives => App?.VideoURIInfo;

    public override void OnNotify(ISubject subject, object argument)
    {
        base.OnNotify(subject, argument);
        if (subject is View { State: ViewStateId.FocusLost })
        {
            m_VideoPlayer.Player.Pause();
        }
    }

    protected override bool TakeCreative(string address, string path)
    {
        try
        {
            var film = DataAsset.Create<VideoResource>();
            // The whole file is read into memory, and the clip is named after it without its
            // extension.
            film.Clip = Film.FromFile(Path.GetFileNameWithoutExtension(path), File.ReadAllBytes(path));
            film.IsLooping = true;
            CachedAdvertisement.Video = new CachedAd.sVideo(address, film);
            return true;
        }
        catch (InvalidDataException)
        {
            // False makes the base class forget the file and report failure. Exceptions of other
            // kinds aren't caught here.
            return false;
        }
    }

    protected override void ShowCreative()
    {
        m_VideoPlayer.ShowVideoAd(CachedAdvertisement);
        IfAlive(FlowManager.Existing?.CurrentView)?.RegisterObserver(this);
        // A passed gate leads on to the game's page, so the film pauses; a gate that ends
        // otherwise lets it go on.
        RodedNetworkHubAdService.OnAgeGateSuccess += m_VideoPlayer.Player.Pause;
        RodedNetworkHubAdService.OnAgeGateClosed += m_VideoPlayer.Player.Resume;
        RodedNetworkService.Distributor?.StoreViewOpened += OnStoreViewOpened;
    }

    public override void Release()
    {
        base.Release();
        // This may run for a popup that was never shown; removing an event handler that wasn't
        // added does nothing.
        IfAlive(FlowManager.Existing?.CurrentView)?.UnregisterObserver(this);
        RodedNetworkHubAdService.OnAgeGateSuccess -= m_VideoPlayer.Player.Pause;
        RodedNetworkHubAdService.OnAgeGateClosed -= m_VideoPlayer.Player.Resume;
        RodedNetworkService.Distributor?.StoreViewOpened -= OnStoreViewOpened;
    }

    private void OnStoreViewOpened(bool isOpen)
    {
        if (isOpen)
        {
            m_VideoPlayer.Player.Pause();
        }
        else if (m_VideoPlayer.Player.IsPaused)
        {
            m_VideoPlayer.Player.Resume();
        }
    }
}

/// <summary>The same with a way out that comes later, where the configuration asks for that.</summary>
public sealed class MoreRodedVideoTriggerView : MoreRodedVideoPopupView
{
    /// <summary>
    /// Zero while no advertisement has been handed over.
    /// </summary>
    public override int CloseButtonTimer => CachedAdvertisement?.AdEntry.CloseButtonTimer ?? 0;
}
