using Engine;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Roded.Flow;
using Roded.UI;
using Roded.UI.Views;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.UI.Widgets;

namespace ZARQ.GameScene;

/// <summary>The page with the game's name. Its button beats like a heart when the town is ready to be played in.</summary>
public sealed class LandingPageView : View
{
    [Authored, Needed]
    private Button m_PlayButton;

    [Authored, Needed]
    private Transform m_Heart;

    /// <summary>The sky that the splash leaves behind.</summary>
    [Authored, Needed]
    private Graphic m_Sky;

    [Authored, Needed]
    private RectTransform m_Title;

    [Authored, Needed]
    private Transform m_Camera;

    /// <summary>Between two gleams over the game's name.</summary>
    private const float SecondsToShine = 4;

    private float _time;

    // Its buttons would keep fingers off what stands before them in space.
    public override void SetCovered(bool isCovered) => ZUIView.SetCanvasTouchable(GetComponentInChildren<ZUICanvas>(), !isCovered);

    protected override void OnCreated()
    {
        base.OnCreated();
        m_PlayButton.Clicked += Play;
    }

    // Down from the sky to the squad.
    protected override void OnFirstFrame()
    {
        var (title, view) = (m_Title.AnchoredPosition, m_Camera.LocalRotation);
        m_Title.AnchoredPosition = title + new Vector2(0, 300);
        m_Camera.LocalRotation = Quaternion.FromEuler(new Vector3(-14, 0, 0)) * view;
        // Never too small for an eager finger.
        m_PlayButton.Transform.LocalScale = Vector3.One * 0.5f;

        m_Sky.TweenAlpha(0, 0.5f).OnCompleted(() => m_Sky.SceneObject.SetActive(false));
        m_Camera.TweenLocalRotation(view, 0.9f).WithEase(Ease.OutCubic);
        m_Title.TweenAnchoredPosition(title, 0.7f).WithEase(Ease.OutBack).WithDelay(0.3f);
        m_Title.GetComponent<UIShine>()?.StartShine(SecondsToShine);
        m_PlayButton.Transform.TweenScale(1, 0.4f).WithEase(Ease.OutBack).WithDelay(0.3f);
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
        m_Heart.LocalScale = Vector3.One * (1 + 0.14f * beat * beat);
    }

    private static void Play()
    {
        if (Locator.Get<LoadingScreenService>() is not { } loading)
        {
            // Then without a cover.
            FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.GO_TO_GAME_SCENE);
        }
        else if (!FlowManager.Instance.IsBusy && !loading.IsFlowActionPending && !loading.IsLoadingScreenShowingOrShown)
        {
            loading.ShowLoadingScreen(flowAction: FlowConstants.FlowActions.GO_TO_GAME_SCENE);
        }
    }
}
