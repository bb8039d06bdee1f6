using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Services.Minigames;

[Serializable]
public struct sVirtualCameraMapping
{
    public string m_Name;
    public VirtualCamera m_VirtualCamera;
}

/// <summary>The cameras of a minigame: before, during and after it.</summary>
public class MinigameCameraService : BaseCameraService
{
    [Authored]
    protected CameraBrain m_MainCameraBrain;

    [Authored]
    protected VirtualCamera m_IntroCamera;

    [Authored]
    protected VirtualCamera m_GameplayCamera;

    [Authored]
    protected VirtualCamera m_OutroCamera;

    [Authored]
    protected List<sVirtualCameraMapping> m_VirtualCameraMapping = [];

    public CameraBrain MainCameraBrain => m_MainCameraBrain;

    public void GoToIntroCamera()
    {
    }

    public void GoToGameplayCamera()
    {
    }

    public void GoToOutroCamera()
    {
    }

    public void SetCurrentDefaultCamera(string name)
    {
    }

    [AliveOrNull]
    public VirtualCamera GetVirtualCamera(string name) => null;
}
