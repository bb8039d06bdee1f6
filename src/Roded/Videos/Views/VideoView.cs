/*
 * Loads a film, has it played on the player's screen and then triggers the flow action it was
 * given. OnViewLoaded reads the parameters, OnViewOpened starts the loading, and OnResourceLoaded
 * makes a copy and plays it. A missing key, a failed load, the end of the film and a skip all meet
 * in TriggerFlowActionOnClosed, which tidies up before it leads on.
 */
using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Roded.Flow;
using Roded.Videos.Assets;

namespace Roded.Videos.Views;

/// <summary>A screen that shows a film and then leads on, whatever comes of the film.</summary>
public class VideoView : View
{
    private AssetReference _resourceReference;
    private string _flowActionOnClosed = "";

    // A copy, as it is changed here.
    private VideoResource _resource;

    public string FlowActionOnClosed => _flowActionOnClosed;

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        // Without the key the earlier action stays.
        if (parameters?.ContainsKey("FLOW_ACTION_ON_CLOSED") == true)
        {
            _flowActionOnClosed = GetFlowParameterText(parameters, "FLOW_ACTION_ON_CLOSED");
        }
        if (parameters?.TryGetValue("VIDEO_RESOURCE_REFERENCE", out var reference) == true)
        {
            // The description of the screens names it by its key.
            _resourceReference = reference as AssetReference ?? (reference is string { Length: > 0 } key ? new AssetReference { Key = key } : null);
        }
        if (Alive(_resource) && _resource.GLClearOnLoad)
        {
            Picture.Clear(_resource.ClearOnLoadColor);
        }
    }

    public virtual void LoadVideoResource()
    {
        // With no usable key there is nothing to wait for, so the flow goes on at once and doesn't
        // get stuck here.
        if (_resourceReference is { IsKeyValid: true })
        {
            _resourceReference.LoadAsync<VideoResource>().Completed += OnResourceLoaded;
        }
        else
        {
            TriggerFlowActionOnClosed();
        }
    }

    public virtual void OnVideoCompleted(VideoResource resource) => TriggerFlowActionOnClosed();

    public virtual void OnVideoSkipped(VideoResource resource) => TriggerFlowActionOnClosed();

    /// <summary>
    /// The copy and the reference are given up before the action, since that may lead away from
    /// this screen. With an empty action only the tidying is done.
    /// </summary>
    public virtual void TriggerFlowActionOnClosed()
    {
        if (Alive(_resource))
        {
            Destroy(_resource);
        }
        ReleaseReference();
        if (_flowActionOnClosed.Length > 0)
        {
            VideoPlayerViewFlow.TriggerAction(_flowActionOnClosed, Parameters);
        }
    }

    public void Play(VideoResource resource)
        => RodedVideoPlayer.TriggerVideoView(resource, new VideoPlayerCallbacks { PlaybackCompleted = OnVideoCompleted, PlaybackSkipped = OnVideoSkipped });

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        LoadVideoResource();
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        // The colour is read from the copy, so the clearing has to come before the field is
        // emptied.
        if (Alive(_resource) && _resource.GLClearOnClose)
        {
            Picture.Clear(_resource.ClearOnCloseColor);
        }
        _resource = null;
        ReleaseReference();
    }

    private void OnResourceLoaded(AssetHandle<VideoResource> handle)
    {
        if (handle.Result is { } loaded && Alive(loaded))
        {
            // The copy is this view's own to destroy, while the loaded asset is given back by
            // releasing the reference.
            _resource = Instantiate(loaded);
            Play(_resource);
        }
        else
        {
            // Without a film the screen closes at once.
            TriggerFlowActionOnClosed();
        }
    }

    /// <summary>
    /// Both the end of the film and the closing of the view come here. Setting the field to null
    /// keeps the second call from releasing again.
    /// </summary>
    private void ReleaseReference()
    {
        _resourceReference?.Release();
        _resourceReference = null;
    }
}
