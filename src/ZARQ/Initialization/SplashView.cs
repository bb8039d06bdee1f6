using Engine;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;
using Roded.Networking;
using Roded.RodedNetwork.Drawer;
using Roded.Saving;
using Roded.Videos.Views;

namespace ZARQ.Initialization;

/// <summary>
/// Shows the maker's film while the title page is loaded. A touch skips it. Before their first game players see another
/// film, which tells what the game is about.
/// </summary>
public sealed class SplashView : VideoView, IPointerClick
{
    private const string GoToIntro = "GO_TO_INTRO";

    /// <summary>In seconds: the longest time for which the screen waits for the advertisements of the next one.</summary>
    private const float LongestWait = 5;

    [Authored]
    private string m_NextScene = "";

    private bool m_WaitForCrossPromo;
    private float _waited;
    private bool _isLeaving;

    /// <summary>Games that somebody steers go straight to the title.</summary>
    public static bool HasIntro { get; set; } = true;

    /// <summary>Before the film is there, which takes touches itself.</summary>
    public void OnPointerClicked(PointerEvent pointer) => TriggerFlowActionOnClosed();

    public override void TriggerFlowActionOnClosed()
    {
        if (_isLeaving)
        {
            return;
        }
        _isLeaving = true;
        if (HasIntro && SaveManager.Existing is { IsFirstLaunch: true } && FlowManager.Instance.HasAction(GoToIntro))
        {
            VideoPlayerViewFlow.TriggerAction(GoToIntro, null);
        }
        else
        {
            base.TriggerFlowActionOnClosed();
        }
    }

    protected override void OnViewOpened()
    {
        // Let go at once, it never comes to life, but all that it needs will have been read when its turn comes.
        Scenes.LoadAsync(m_NextScene).Release();
        base.OnViewOpened();
    }

    protected override void OnViewClosed()
    {
        m_WaitForCrossPromo = CrossPromoDrawer.IsStarting && RodedInternetReachability.Instance?.IsInternetReachable == true;
        if (!m_WaitForCrossPromo)
        {
            base.OnViewClosed();
        }
    }

    protected override void OnFrame()
    {
        if (m_WaitForCrossPromo && (!CrossPromoDrawer.IsStarting || (_waited += Clock.UnscaledDelta) > LongestWait))
        {
            m_WaitForCrossPromo = false;
            base.OnViewClosed();
        }
    }
}
