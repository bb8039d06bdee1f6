using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Services.MissionBriefing;

/// <summary>The cameras of a mission's briefing: on the mission, and on Kestan.</summary>
public class MissionBriefingCameraService : BaseCameraService
{
    [Authored]
    private VirtualCamera m_MissionCamera;

    [Authored]
    private VirtualCamera m_KestanCamera;

    public CameraBrain MainCameraBrain => m_CameraBrain;

    public void GoToMissionCamera() => SetCurrentDefaultCamera(m_MissionCamera);

    public void GoToKestanCamera() => SetCurrentDefaultCamera(m_KestanCamera);
}
