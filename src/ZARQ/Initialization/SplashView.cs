using Engine;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;

namespace ZARQ.Initialization;

/// <summary>The squad says hello, while the title page gets ready behind it. A touch goes on at once.</summary>
public sealed class SplashView : View, IPointerClick
{
    [Authored]
    private float m_Seconds = 4;

    [Authored]
    private string m_NextScene = "";

    [Authored, Needed]
    private SplashSquad m_Squad;

    private float _shown;

    public void OnPointerClicked(PointerEvent pointer) => _shown = m_Seconds;

    protected override void StartClosingSequence()
    {
        m_Squad.MakeWay();
        base.StartClosingSequence();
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
