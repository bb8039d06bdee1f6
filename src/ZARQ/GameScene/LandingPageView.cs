using Engine;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.GameScene;

/// <summary>The page with the game's name. Its button beats like a heart when the town is ready to be played in.</summary>
public sealed class LandingPageView : View
{
    [Authored]
    private Button m_PlayButton;

    [Authored]
    private Transform m_Heart;

    private float _time;

    protected override void OnCreated()
    {
        base.OnCreated();
        m_PlayButton.Clicked += Play;
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // Still up when the town it covered never came.
        Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
    }

    protected override void OnFrame()
    {
        _time += Clock.UnscaledDelta;
        var beat = System.MathF.Max(0, System.MathF.Sin(_time * 4.2f));
        // The picture on it, since the button itself springs under the finger.
        m_Heart.LocalScale = Engine.Numbers.Vector3.One * (1 + 0.14f * beat * beat);
    }

    private static void Play()
    {
        if (FlowManager.Instance.IsBusy || Locator.Get<LoadingScreenService>() is not { IsFlowActionPending: false, IsLoadingScreenShowingOrShown: false } loading)
        {
            return;
        }
        loading.ShowLoadingScreen(flowAction: FlowConstants.FlowActions.GO_TO_GAME_SCENE);
    }
}
