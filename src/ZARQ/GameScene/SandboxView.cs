using Engine.Drawing;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.GameScene;

/// <summary>The town.</summary>
public sealed class SandboxView : GameSceneView
{
    [Authored]
    private Camera m_GameCamera;

    [Authored]
    private Button m_PauseButton;

    protected override void OnCreated()
    {
        base.OnCreated();
        m_PauseButton.Clicked += Pause;
    }

    protected override void TurnOnGameCamera() => m_GameCamera.ComponentEnabled = true;

    protected override void TurnOffGameCamera() => m_GameCamera.ComponentEnabled = false;

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        FlowManager.Instance.BackButtonReleased += Pause;
        Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
    }

    protected override void OnFocusLost()
    {
        StopListening();
        base.OnFocusLost();
    }

    protected override void OnFocusGain()
    {
        FlowManager.Instance.BackButtonReleased += Pause;
        base.OnFocusGain();
    }

    protected override void OnViewClosed()
    {
        StopListening();
        base.OnViewClosed();
    }

    protected override void OnDestroyed()
    {
        StopListening();
        base.OnDestroyed();
    }

    private static void Pause() => Locator.Get<PauseService>()?.GoToPauseMenu();

    private static void StopListening() => FlowManager.Existing?.BackButtonReleased -= Pause;
}
