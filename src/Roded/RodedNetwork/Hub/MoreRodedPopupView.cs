/*
 * Runs the life of a popup for one game, from fetching its picture or film to reporting touches.
 * CachedAd chooses a file, listens to the media provider and starts the download; the answer goes
 * through TakeCreative of the subclass and ends in success or failure. CreateLayout comes after
 * success, fills icon, logo and buttons, and lets the subclass show the creative. Release ends the
 * listening, also when the download is still under way.
 */
using System;
using Engine.Drawing;
using Engine.Objects;
using Roded.AgeGates.Telemetry;
using Roded.Downloads.Requests;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Extensions;
using Roded.RodedNetwork.Telemetry;
using Roded.UI;

namespace Roded.RodedNetwork.Hub;

/// <summary>One game with a picture or a film of it, which is fetched first.</summary>
public abstract class MoreRodedPopupView : MoreRodedView
{
    [Authored, Needed]
    private UIIcon m_UIIcon;

    /// <summary>Says that there is more to see; the picture or film itself can be touched as well.</summary>
    [Authored, Needed]
    private ZUIButton m_DownloadButton;

    [Authored, Needed]
    private ZUIButton m_TapableButton;

    /// <summary>The game's large sign, where there is room for one.</summary>
    [Authored]
    private UILogo m_AppLogo;

    /// <summary>
    /// The file this popup waits for. It is set before the download starts, and IsOurs compares
    /// each event with it.
    /// </summary>
    private string _address = "";

    public override bool ShouldTurnOffRodedBranding => App?.HideRodedBranding ?? false;

    protected AppMetadata App => CachedAdvertisement?.App;

    protected abstract TappableHubAsset AssetType { get; }

    protected abstract ConfigURIs Creatives { get; }

    private string CreativeName => Creatives?.WeightSelectedURI ?? "";

    public override void CachedAd(CachedAd ad)
    {
        base.CachedAd(ad);
        _address = App?.SetWeightSelectedURI(Creatives).BuildAssetUri() ?? "";
        if (_address.Length == 0 || RodedNetworkHubAdService.Media is not { } media)
        {
            // Nothing was subscribed yet, so there is nothing to undo before failure is reported.
            OnFailed();
            return;
        }
        // Listening starts before the download is requested, so an answer that comes within the
        // call isn't missed.
        media.DownloadCompleted += OnDownloadCompleted;
        media.DownloadFailed += OnDownloadFailed;
        media.Download(_address);
    }

    public override void CreateLayout()
    {
        // The cycle moves on when a game is shown or has failed, not when it is merely prepared.
        CachedAdvertisement.CurrentServingRequest.SaveAppCyclePosition();
        var icon = App.SetWeightSelectedURI(App.IconURIInfo);
        m_UIIcon.ButtonTapped = OnButtonClicked;
        m_UIIcon.SetupIcon(FindIcon(icon), App.StoreKey, App.AppNameLine1, App.AppNameLine2, App.Name, icon, 1);
        if (Alive(m_AppLogo))
        {
            m_AppLogo.ButtonTapped = OnButtonClicked;
            // Each call of FindIcon gives a copy of its own, so the logo doesn't share a texture
            // with the icon above.
            m_AppLogo.SetupIcon(FindIcon(icon), FindIcon(icon), App.StoreKey, App.Name, icon);
        }
        var isInStore = !string.IsNullOrEmpty(App.StoreKey);
        var hasPage = App.Url.Length > 0;
        if (hasPage)
        {
            m_UIIcon.DisableUI();
        }
        // A game with a page but no store key has no download button, yet its picture or film can
        // still be touched.
        m_DownloadButton.SceneObject.SetActive(isInStore);
        m_TapableButton.ComponentEnabled = isInStore || hasPage;
        m_DownloadButton.Released += OnReleased;
        m_TapableButton.Released += OnReleased;
        UserActivity.CreativesDisplayed(App.Name, CreativeName, clear: AssetType == TappableHubAsset.Vid);
        ShowCreative();
    }

    public override void Release()
    {
        base.Release();
        StopListening();
    }

    /// <summary>Called when the picture or film is on this device. Returns false if it can't be used.</summary>
    protected abstract bool TakeCreative(string address, string path);

    protected abstract void ShowCreative();

    protected UIIcon.IconMetadata Icon => m_UIIcon.Metadata;

    /// <summary>Upright popups have room for a grid, and are lower without one.</summary>
    [AliveOrNull]
    protected UIContentContainer Lower(float by)
    {
        // Gives null when the parent has no container. Callers keep the result and skip this call
        // while it is alive, because each call lowers the panel again.
        if (Transform.Parent.GetComponent<UIContentContainer>() is not { } container)
        {
            return null;
        }
        container.AdjustPanelHeight(-by);
        container.AdjustBlurbPosition(-by);
        return container;
    }

    protected override void OnButtonClicked(UIIcon.IconMetadata icon)
    {
        // The telemetry is written before the base call, which raises ButtonTapped: the way to the
        // store reads StoreActionType back to name the campaign.
        UserActivity.CreativesTapped(App.Name, CreativeName);
        UserActivity.AddToHubTelemery(UserActivity.StoreActionType, AssetType.ToString());
        UserActivity.AddToHubTelemery(UserActivity.AppName, App.Name);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CreativeName, CreativeName);
        base.OnButtonClicked(icon);
    }

    // Returns a copy, which belongs to the caller.
    private static Texture FindIcon(string name) => RodedNetworkHubAdService.Media?.GetTextureForRemoteUri(name.BuildAssetUri());

    private void OnReleased(IZUIButton button) => OnButtonClicked(m_UIIcon.Metadata);

    // Other downloads use the same event.
    private bool IsOurs(CachedDownloadRequest request) => request.RemoteUri == new Uri(_address);

    private void OnDownloadCompleted(CachedDownloadRequest request)
    {
        if (!IsOurs(request))
        {
            return;
        }
        // Listening ends before the result is handled, so that a later event for the same address
        // can't report a second one.
        StopListening();
        // A file from the cache leaves the previous request in place.
        LastDownloadRequest = request.LoadedFromCache ? LastDownloadRequest : request;
        if (TakeCreative(_address, request.LocalPath))
        {
            CacheSuccess();
        }
        else
        {
            RodedNetworkHubAdService.Media?.Forget(request);
            OnFailed();
        }
    }

    private void OnDownloadFailed(CachedDownloadRequest request)
    {
        if (IsOurs(request))
        {
            StopListening();
            OnFailed();
        }
    }

    // The next time it is about another game.
    private void OnFailed()
    {
        // Needs a serving request; the service prepares no popup without one.
        CachedAdvertisement.CurrentServingRequest.SaveAppCyclePosition();
        CacheFailed();
    }

    private void StopListening()
    {
        if (RodedNetworkHubAdService.Media is { } media)
        {
            media.DownloadCompleted -= OnDownloadCompleted;
            media.DownloadFailed -= OnDownloadFailed;
        }
    }
}
