using System.Collections.Generic;
using Roded.Flow;
using ZARQ.GameScene;
using ZARQ.Worlds;
using Keys = ZARQ.Flow.FlowConstants.FlowParameters;

namespace ZARQ.Flow;

/// <summary>The parameters of the world map.</summary>
public sealed class WorldMapParameters(Dictionary<string, object> table) : ViewParameters(table)
{
    /// <summary>The way back.</summary>
    public SandboxSceneView SandboxView { get => Find<SandboxSceneView>(Keys.SANDBOX_VIEW); set => Set(Keys.SANDBOX_VIEW, value); }

    /// <summary>The map comes before the town.</summary>
    public bool IsAppLaunch { get => Get<bool>(Keys.IS_APP_LAUNCH); set => Set(Keys.IS_APP_LAUNCH, value); }

    /// <summary>The map has a button for the film of new places and pups.</summary>
    public bool IsContentReleaseEnabled { get => Get<bool>(Keys.CONTENT_RELEASE_ENABLED); set => Set(Keys.CONTENT_RELEASE_ENABLED, value); }

    /// <summary>The content that the film is about.</summary>
    public string ContentReleaseShown { get => GetText(Keys.CONTENT_RELEASE_CONTENT_SHOWN); set => Set(Keys.CONTENT_RELEASE_CONTENT_SHOWN, value); }

    /// <summary>The film comes by itself.</summary>
    public bool IsShowingContentRelease { get => Get<bool>(Keys.AUTO_SHOW_CONTENT_RELEASE); set => Set(Keys.AUTO_SHOW_CONTENT_RELEASE, value); }

    /// <summary>Where the map opens; None leaves it to the map.</summary>
    public Location CurrentLocation { get => Get<Location>(Keys.WORLD_MAP_CURRENT_LOCATION); set => Set(Keys.WORLD_MAP_CURRENT_LOCATION, value); }

    /// <summary>Whether anybody said anything of the film.</summary>
    public bool HasContentRelease => Has(Keys.CONTENT_RELEASE_ENABLED);

    /// <summary>The map opens the collection at once.</summary>
    public bool IsShowingCollection => Get<bool>(FlowConstants.FlowScenes.COLLECTION_SCREEN);
}
