using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Marketing;

/// <summary>A part of the interface that goes out of the picture while the game is filmed.</summary>
public sealed class MarketingUIHandler : SceneComponent
{
    /// <summary>How far away, and where to.</summary>
    [Authored]
    private Vector3 m_HideUILocalPositionOffset;

    private Vector3 m_InitialLocalPosition;
    private bool _isHidden;

    protected override void OnCreated()
    {
        GameEventDispatcher.AddEventHandler<MarketingModeGameEvent>(OnMarketingModeUpdated);
        UpdateUIStatus();
    }

    protected override void OnDestroyed() => GameEventDispatcher.RemoveEventHandler<MarketingModeGameEvent>(OnMarketingModeUpdated);

    private void OnMarketingModeUpdated(MarketingModeGameEvent gameEvent) => UpdateUIStatus();

    private void UpdateUIStatus()
    {
        if (_isHidden == MarketingModeManager.s_HideUI)
        {
            return;
        }
        _isHidden = MarketingModeManager.s_HideUI;
        if (_isHidden)
        {
            m_InitialLocalPosition = Transform.LocalPosition;
        }
        Transform.LocalPosition = _isHidden ? m_InitialLocalPosition + m_HideUILocalPositionOffset : m_InitialLocalPosition;
    }
}
