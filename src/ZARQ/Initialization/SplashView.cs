using Engine;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Roded.Audio;
using Roded.Flow;

namespace ZARQ.Initialization;

/// <summary>The squad says hello, while the title page gets ready behind it. A touch goes on at once.</summary>
public sealed class SplashView : View, IPointerClick
{
    private const float LeavingSeconds = 0.35f;

    [Authored]
    private float m_Seconds = 4;

    [Authored]
    private string m_NextScene = "";

    /// <summary>What leaves upwards, and what leaves downwards, when the page opens.</summary>
    [Authored]
    private RectTransform m_Above;

    [Authored]
    private RectTransform m_Below;

    private float _shown;

    public void OnPointerClicked(PointerEvent pointer) => _shown = m_Seconds;

    /// <summary>Called by the clip.</summary>
    public void PlaySound(string path) => AudioManager.Instance?.PlaySFX(path, false, 0, 1);

    // Only the sky stays, which the title page begins with.
    protected override void StartClosingSequence()
    {
        m_Above.TweenAnchoredPosition(new Vector2(0, 560), LeavingSeconds).WithEase(Ease.InBack, 0.6f);
        m_Below.TweenAnchoredPosition(new Vector2(0, -560), LeavingSeconds).WithEase(Ease.InBack, 0.6f).OnCompleted(base.StartClosingSequence);
    }

    protected override void OnFrame()
    {
        if (State != ViewStateId.Opened || FlowManager.Instance.IsBusy)
        {
            return;
        }
        if (_shown == 0)
        {
            // Let go at once, it never comes to life, but all that it needs will have been read when its turn comes.
            Scenes.LoadAsync(m_NextScene).Release();
        }
        _shown += Clock.Delta;
        if (_shown >= m_Seconds)
        {
            FlowManager.Instance.TriggerAction("GO_TO_LANDING_PAGE");
        }
    }
}
