using Engine;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;

namespace ZARQ.Initialization;

/// <summary>Shows whose game it is. A touch goes on at once.</summary>
public sealed class SplashView : View, IPointerClick
{
    [Authored]
    private float m_Seconds = 4;

    private float _shown;

    public void OnPointerClicked(PointerEvent pointer) => _shown = m_Seconds;

    protected override void OnFrame()
    {
        if (State != ViewStateId.Opened || FlowManager.Instance.IsBusy)
        {
            return;
        }
        _shown += Clock.Delta;
        if (_shown >= m_Seconds)
        {
            FlowManager.Instance.TriggerAction("GO_TO_LANDING_PAGE");
        }
    }
}
