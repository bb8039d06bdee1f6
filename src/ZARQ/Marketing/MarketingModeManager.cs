using Engine.Objects;
using Roded.UI.Components;
using ZARQ.Utilities;

namespace ZARQ.Marketing;

/// <summary>For people who film the game: a button hides the whole interface and shows it again.</summary>
public sealed class MarketingModeManager : SceneComponent
{
    public static bool s_IsModeActive;
    public static bool s_HideUI;

    [Authored, Needed]
    private UIButton m_HideAllUIButton;

    protected override void OnCreated()
    {
        s_IsModeActive = true;
        SceneObject.KeepAcrossScenes();
        m_HideAllUIButton.ButtonFiredResponse -= OnHideUIButtonFired;
        m_HideAllUIButton.ButtonFiredResponse += OnHideUIButtonFired;
    }

    protected override void OnDestroyed() => IfAlive(m_HideAllUIButton)?.ButtonFiredResponse -= OnHideUIButtonFired;

    private static void OnHideUIButtonFired()
    {
        s_HideUI = !s_HideUI;
        MarketingModeGameEvent.SendEvent();
    }
}
