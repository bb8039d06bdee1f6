using Roded.Analytics;
using ZARQ.Ftux;
using ZARQ.Utilities;

namespace ZARQ.Telemetry;

/// <summary>Times the tutorial, over as many runs as it takes.</summary>
public sealed class FtuxTelemetryTracker : TelemetryTracker
{
    private const string FTUX_TOTAL_DURATION = "FtuxTotalDuration";

    private float m_TotalFtuxDuration;
    private bool m_IsTrackingFtuxTotalDuration;

    public override void Initialize()
    {
        base.Initialize();
        m_TotalFtuxDuration = TelemetryMemory.Load(FTUX_TOTAL_DURATION, 0f);
        GameEventDispatcher.AddEventHandler<FtuxGameEvent>(OnFtux);
    }

    public override void Dispose()
    {
        TelemetryMemory.Save(FTUX_TOTAL_DURATION, m_TotalFtuxDuration);
        GameEventDispatcher.RemoveEventHandler<FtuxGameEvent>(OnFtux);
    }

    public override void UpdateTracker(float deltaTime)
    {
        if (m_IsActivated && m_IsTrackingFtuxTotalDuration)
        {
            m_TotalFtuxDuration += deltaTime;
        }
    }

    private void OnFtux(FtuxGameEvent ftux)
    {
        switch (ftux.EventType)
        {
            case FtuxGameEvent.eEventType.FTUX_STARTED:
                m_IsTrackingFtuxTotalDuration = true;
                break;
            case FtuxGameEvent.eEventType.FTUX_COMPLETED:
                m_IsTrackingFtuxTotalDuration = false;
                if (ftux.FtuxType == eFtuxType.HARBOR_VALE)
                {
                    global::Telemetry.FinishFTUX(Whole(m_TotalFtuxDuration));
                }
                m_TotalFtuxDuration = 0;
                break;
        }
    }
}
