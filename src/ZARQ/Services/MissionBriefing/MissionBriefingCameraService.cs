using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Services.MissionBriefing;

/// <summary>The cameras of a mission's briefing: on the mission, and on Kestan.</summary>
public class MissionBriefingCameraService : BaseCameraService
{
    [Authored]
    protected CameraBrain m_MainCameraBrain;

    [Authored]
    protected VirtualCamera m_MissionCamera;

    [Authored]
    protected VirtualCamera m_KestanCamera;

    public CameraBrain MainCameraBrain => m_MainCameraBrain;

    public void GoToMissionCamera()
    {
    }

    public void GoToKestanCamera()
    {
    }
}
