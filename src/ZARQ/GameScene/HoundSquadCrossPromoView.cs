using Engine;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Analytics;
using Roded.Flow;
using Roded.RodedNetwork.Drawer;
using Roded.UI;
using Roded.UI.Views;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.UI.Widgets;

namespace ZARQ.GameScene;

/// <summary>
/// The page with the game's name. Its button beats like a heart when the town is ready to be played in. When the drawer with the maker's other
/// games comes out below, everything moves together to make room.
/// </summary>
public sealed class HoundSquadCrossPromoView : CrossPromoView
{
    public const string CLICK_THROUGH_RATE_EVENT_NAME = "CrossPromo.CrossPromoScene.ContinueButtonPressed";

    private const string NextAction = "NEXT_ACTION";

    [Authored, Needed]
    private ZUIButton m_CenterContinueButton;

    /// <summary>The picture on it beats, since the button itself springs under the finger.</summary>
    [Authored, Needed]
    private TimedPulseEffect m_Heart;

    /// <summary>The sky that the splash leaves behind.</summary>
    [Authored, Needed]
    private Graphic m_Sky;

    [Authored, Needed]
    private RectTransform m_Title;

    /// <summary>Stands where a drawer at the upper edge comes out.</summary>
    [Authored, Needed]
    private RectTransform m_Settings;

    [Authored, Needed]
    private Transform m_Camera;

    /// <summary>Between two gleams over the game's name.</summary>
    private const float SecondsToShine = 4;

    /// <summary>The drawer lies where the button is, the button where the squad stands, and that where the name is.</summary>
    private const float SecondsToMakeRoom = 0.45f;

    private const float SecondsToArrive = 1.1f;
    private const float SmallButton = 0.82f;
    private const float AboveDrawer = 24;

    private static readonly Vector3 s_squadUp = new(7.5f, 0, 0);
    private static readonly Vector3 s_squadDown = new(-2.5f, 0, 0);

    private float _time;
    private Vector2 _titlePlace;
    private Vector2 _buttonPlace;
    private Vector2 _settingsPlace;
    private Quaternion _lookout;
    private CrossPromoDrawer _drawer;

    private static LoadingScreenService Loading => Locator.Get<LoadingScreenService>();

    // Otherwise its buttons would take the touches of screens in front of it.
    public override void SetCovered(bool isCovered) => ZUIView.SetCanvasTouchable(GetComponentInChildren<ZUICanvas>(), !isCovered);

    protected override void OnCreated()
    {
        base.OnCreated();
        (_titlePlace, _buttonPlace, _lookout) = (m_Title.AnchoredPosition, ((RectTransform)m_CenterContinueButton.Transform).AnchoredPosition, m_Camera.LocalRotation);
        _settingsPlace = m_Settings.AnchoredPosition;
        m_CenterContinueButton.Released += OnContinueButtonFired;
        m_CenterContinueButton.SetInteractable(false);
        if (CrossPromoDrawer.Existing is { } drawer)
        {
            _drawer = drawer;
            drawer.TrayOpened += MakeRoom;
            drawer.TrayClosed += TakeRoom;
        }
    }

    // Down from the sky to the squad.
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (ShouldSkipLandingPage)
        {
            // A title page that is skipped shows only its sky, so nothing has to be placed.
            return;
        }
        m_Title.AnchoredPosition = _titlePlace + new Vector2(0, 300);
        m_Camera.LocalRotation = Quaternion.FromEuler(new Vector3(-14, 0, 0)) * _lookout;
        // Never too small for an eager finger.
        m_CenterContinueButton.Transform.LocalScale = Vector3.One * 0.5f;

        m_Sky.TweenAlpha(0, 0.5f).OnCompleted(() => m_Sky.SceneObject.SetActive(false));
        m_Camera.TweenLocalRotation(_lookout, 0.9f).WithEase(Ease.OutCubic);
        m_Title.TweenAnchoredPosition(_titlePlace, 0.7f).WithEase(Ease.OutBack).WithDelay(0.3f);
        m_Title.GetComponent<UIShine>()?.StartShine(SecondsToShine);
        m_CenterContinueButton.Transform.TweenScale(1, 0.4f).WithEase(Ease.OutBack).WithDelay(0.3f);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        VOController.PlayVoiceOver("APP_TITLE");
        // The loading screen is still up if the town behind it failed to load.
        Loading?.HideLoadingScreen();
        if (Loading is { } loading)
        {
            loading.PrepareLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, OnLoadingScreenPrepared);
        }
        else
        {
            // There is no loading screen whose event could call this.
            OnLoadingScreenPrepared();
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        _time += Clock.UnscaledDelta;
    }

    protected override void OnDestroyed()
    {
        if (Alive(_drawer))
        {
            _drawer.TrayOpened -= MakeRoom;
            _drawer.TrayClosed -= TakeRoom;
        }
        base.OnDestroyed();
    }

    /// <summary>Behind the loading screen.</summary>
    protected override void TriggerLandingPageNextAction()
    {
        if (Loading is not { } loading)
        {
            base.TriggerLandingPageNextAction();
        }
        else if (!loading.IsFlowActionPending && !loading.IsLoadingScreenShowingOrShown)
        {
            loading.ShowLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, DisableDrawer, NextAction);
        }
    }

    private void OnLoadingScreenPrepared()
    {
        if (Alive(this))
        {
            m_CenterContinueButton.SetInteractable(true);
            m_Heart.StartTimer();
        }
    }

    private void OnContinueButtonFired(IZUIButton button)
    {
        if (FlowManager.Instance.IsBusy)
        {
            return;
        }
        RodedTelemetry.LogEvent(CLICK_THROUGH_RATE_EVENT_NAME, null, ignoreWhitelist: false);
        TriggerLandingPageNextAction();
    }

    private void MakeRoom()
    {
        if (_drawer.CurrentLocation is { TrayOrientation: CrossPromoUI.eScreenPosition.TOP })
        {
            // The button has its place to itself; the name and the squad make way downwards.
            Arrange(Vector2.Zero, 1, new Vector2(0, -_drawer.TrayHeight), 0.72f, Quaternion.FromEuler(s_squadDown) * _lookout);
            MoveSettings(new Vector2(0, -_drawer.TrayHeight));
            return;
        }
        var half = ((RectTransform)m_CenterContinueButton.Transform).SizeDelta.Y / 2 * SmallButton;
        Arrange(new Vector2(0, _drawer.TrayHeight + AboveDrawer + half - _buttonPlace.Y), SmallButton, new Vector2(0, 6), 0.72f, Quaternion.FromEuler(s_squadUp) * _lookout);
    }

    private void TakeRoom()
    {
        Arrange(Vector2.Zero, 1, Vector2.Zero, 1, _lookout);
        MoveSettings(Vector2.Zero);
    }

    private void MoveSettings(Vector2 aside) => IfAlive(m_Settings)?.TweenAnchoredPosition(_settingsPlace + aside, SecondsToMakeRoom).WithEase(Ease.OutCubic);

    private void Arrange(Vector2 button, float buttonSize, Vector2 title, float titleSize, Quaternion lookout)
    {
        if (!Alive(m_CenterContinueButton))
        {
            return;
        }
        // The title and the button first finish coming in.
        var delay = System.MathF.Max(0, SecondsToArrive - _time);
        ((RectTransform)m_CenterContinueButton.Transform).TweenAnchoredPosition(_buttonPlace + button, SecondsToMakeRoom).WithEase(Ease.OutCubic).WithDelay(delay);
        m_CenterContinueButton.Transform.TweenScale(buttonSize, SecondsToMakeRoom).WithEase(Ease.OutCubic).WithDelay(delay);
        m_Title.TweenAnchoredPosition(_titlePlace + title, SecondsToMakeRoom).WithEase(Ease.OutCubic).WithDelay(delay);
        m_Title.TweenScale(titleSize, SecondsToMakeRoom).WithEase(Ease.OutCubic).WithDelay(delay);
        m_Camera.TweenLocalRotation(lookout, SecondsToMakeRoom).WithEase(Ease.OutCubic).WithDelay(delay);
    }
}
