using System;
using Engine.Objects;
using Roded.Downloads.Requests;
using Roded.Patterns.Observer;

namespace Roded.RodedNetwork.Hub;

/// <summary>A part of the popup. It loads its pictures before the popup opens, and is laid out then.</summary>
public abstract class MoreRodedView : SubjectObserver
{
    /// <summary>A grid is always here; others tell how it went, once.</summary>
    [NotAuthored]
    public Action OnCachedAdSuccess, OnCachedAdFailed;

    [NotAuthored]
    public Action<UIIcon.IconMetadata> ButtonTapped;

    /// <summary>The last picture or film that came from the server and not from this device.</summary>
    public static CachedDownloadRequest LastDownloadRequest { get; protected set; }

    public CachedAd CachedAdvertisement { get; private set; }

    /// <summary>Seconds.</summary>
    public virtual int CloseButtonTimer => 0;

    public virtual bool ShouldTurnOffInGameCameras => false;

    public virtual bool ShouldTurnOffRodedBranding => false;

    public virtual void CachedAd(CachedAd ad) => CachedAdvertisement = ad;

    public abstract void CreateLayout();

    /// <summary>Called when it is removed, perhaps without having been shown.</summary>
    public virtual void Release() => (OnCachedAdSuccess, OnCachedAdFailed, ButtonTapped) = (null, null, null);

    protected virtual void OnButtonClicked(UIIcon.IconMetadata icon) => ButtonTapped?.Invoke(icon);

    protected void CacheSuccess() => OnCachedAdSuccess?.Invoke();

    protected void CacheFailed() => OnCachedAdFailed?.Invoke();
}
