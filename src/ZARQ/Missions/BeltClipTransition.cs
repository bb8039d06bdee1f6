using System;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.GameScene;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.Missions;

/// <summary>A short film between two screens. Its last picture stays while the next one loads.</summary>
public sealed class BeltClipTransition : SceneComponent
{
    private const int Width = 1024;
    private const int Height = 512;

    [Authored, Needed]
    private TimelinePlayer m_Timeline;

    [Authored]
    private Camera[] m_Cameras = [];

    private Action m_OnComplete;

    public void StartTransition(Action onComplete)
    {
        SceneObject.SetActive(true);
        m_OnComplete = onComplete;
        m_Timeline.Time = 0;
        m_Timeline.Evaluate();
        m_Timeline.Play();
    }

    public void UpdateTransition(float deltaTime)
    {
        if (!m_Timeline.IsPlaying)
        {
            return;
        }
        TimelineUtility.AdvanceTimeline(m_Timeline, deltaTime, hold: true);
        if (m_Timeline.Time < m_Timeline.Duration)
        {
            return;
        }
        KeepPicture();
        m_Timeline.Stop();
        var onComplete = m_OnComplete;
        m_OnComplete = null;
        onComplete?.Invoke();
    }

    private void KeepPicture()
    {
        if (Locator.Get<LoadingScreenService>()?.CurrentLoadingScreen is not ScreenShotLoadingScreen screen)
        {
            return;
        }
        var picture = new RenderTexture(Width, Height);
        foreach (var camera in m_Cameras)
        {
            if (Alive(camera))
            {
                camera.Target = picture;
                camera.Render();
                (camera.Target, camera.ComponentEnabled) = (null, false);
            }
        }
        screen.SetTexture(picture);
    }
}
