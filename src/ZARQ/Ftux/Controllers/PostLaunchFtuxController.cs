using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Utilities;

namespace ZARQ.Ftux;

/// <summary>Shows players who know the home town the way to the valley of the dinosaurs. It waits unnoticed for a good moment.</summary>
public sealed class PostLaunchFtuxController : BaseFtuxController
{
    public const string ON_TAPPED_KESTAN_ANIMATOR_TRIGGER = "OnTapped";

    /// <summary>Kestan's place beside the gate.</summary>
    [Authored, Needed]
    private GenericAssetAnchor m_KestanAssetAnchor;

    private SceneObject m_KestanAssetVisual;

    /// <summary>Null until he has come.</summary>
    [AliveOrNull]
    public SceneObject KestanAssetVisual => IfAlive(m_KestanAssetVisual);

    /// <summary>The reason that telemetry is told when the lesson is left out.</summary>
    public FtuxGameEvent.eEntryPointType SkipFtuxReason { get; set; } = FtuxGameEvent.eEntryPointType.NONE;

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        base.Initialize(initializationParameters);
        m_KestanAssetAnchor.Initialize();
        m_KestanAssetAnchor.OnAssetInitialized += OnKestanAssetLoaded;
    }

    public override void StartContext()
    {
        base.StartContext();
        if (!IsFtuxDone)
        {
            m_KestanAssetAnchor.DoLoad();
        }
    }

    public override bool SkipFtux()
    {
        if (!base.SkipFtux())
        {
            return false;
        }
        FtuxGameEvent.SendEvent(FtuxGameEvent.eEventType.FTUX_COMPLETED, m_FtuxType, SkipFtuxReason);
        return true;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_KestanAssetVisual = null;
        if (Alive(m_KestanAssetAnchor))
        {
            m_KestanAssetAnchor.OnAssetInitialized -= OnKestanAssetLoaded;
            m_KestanAssetAnchor.Dispose();
        }
    }

    /// <summary>While it only waits, nothing has started: that step tells when, and why.</summary>
    protected override void SendFtuxStartedEvent()
    {
        base.SendFtuxStartedEvent();
        if (!IsInPreFtux)
        {
            FtuxGameEvent.SendEvent(FtuxGameEvent.eEventType.FTUX_STARTED, m_FtuxType, FtuxGameEvent.eEntryPointType.NONE);
        }
    }

    private void OnKestanAssetLoaded(BaseAssetAnchor anchor)
    {
        if (anchor != m_KestanAssetAnchor)
        {
            return;
        }
        anchor.OnAssetInitialized -= OnKestanAssetLoaded;
        m_KestanAssetVisual = anchor.AssetVisual;
        KestanAssetVisual?.SetActive(false);
    }
}
