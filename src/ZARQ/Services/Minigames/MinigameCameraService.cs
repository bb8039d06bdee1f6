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
    private VirtualCamera m_IntroCamera;

    [Authored]
    private VirtualCamera m_GameplayCamera;

    [Authored]
    private VirtualCamera m_OutroCamera;

    [Authored]
    private List<sVirtualCameraMapping> m_VirtualCameraMapping = [];

    public CameraBrain MainCameraBrain => m_CameraBrain;

    public void GoToIntroCamera() => SetCurrentDefaultCamera(m_IntroCamera);

    public void GoToGameplayCamera() => SetCurrentDefaultCamera(m_GameplayCamera);

    public void GoToOutroCamera() => SetCurrentDefaultCamera(m_OutroCamera);

    /// <summary>Stays as it is when there is none of that name.</summary>
    public void SetCurrentDefaultCamera(string name)
    {
        if (GetVirtualCamera(name) is { } camera)
        {
            SetCurrentDefaultCamera(camera);
        }
    }

    [AliveOrNull]
    public VirtualCamera GetVirtualCamera(string name) => IfAlive(m_VirtualCameraMapping.Find(mapping => mapping.m_Name == name).m_VirtualCamera);
}
