using System;
using Engine.Numbers;
using Roded.Debugging;
using Roded.RodedNetwork.HubButton;
using Roded.Touches;
using ZARQ.Hardware;

namespace ZARQ.WorldMap;

/// <content>The button to the maker's other games: the one for the settings makes room for it.</content>
public partial class WorldMapView
{
    private const float IphoneXAspect = 2;
    private const string SimpleIcon = "Sparkle";
    private const float SimpleOffset = 40;
    private const float SettingsOffsetVN = -30;

    private bool _showVNOnFocusGain;
    private bool m_IsRodedNetWorkHubOpened;
    private Vector3 m_SettingsButtonAnchorDefaultPosition;

    private void RememberSettingsPlace()
    {
        // Where it will be shown: it may not have come yet.
        m_SettingsButtonPanel.Initialize();
        m_SettingsButtonAnchorDefaultPosition = m_SettingsButtonPanel.DefaultLocalPosition;
        RodedNetworkHubButtonManager.RodedNetworkHubButtonStatusChanged += OnHubStatusChanged;
    }

    private void DisposeHubButton()
    {
        RodedNetworkHubButtonManager.RodedNetworkHubButtonStatusChanged -= OnHubStatusChanged;
        StopListeningToHub();
    }

    private void ShowHubButtonAgain()
    {
        if (_showVNOnFocusGain)
        {
            TryShowVNButton();
        }
        else
        {
            ResetSettingsPanel();
        }
        if (m_IsRodedNetWorkHubOpened)
        {
            // Separate from the touches that the map itself switches off.
            TouchManager.Existing?.TouchesOff.TakeWhile(m_Closebutton, () => m_IsRodedNetWorkHubOpened);
        }
    }

    private void TryShowVNButton() => TryOnHubButton("[World Map View] Exception handled on show VN Button: \n", () =>
    {
        _showVNOnFocusGain = false;
        if (!IsFTUXComplete || RodedNetworkHubButtonManager.IsRodedNetworkHubButtonVisible)
        {
            return;
        }
        if (m_ShowingPopup)
        {
            ResetSettingsPanel();
            return;
        }
        RodedNetworkHubButtonManager.ShowHubButton(AdvertisingLocation, null);
        StopListeningToHub();
        RodedNetworkHubButtonManager.RodedNetworkHubButtonOpening += OnRodedNetworkHubOpened;
        RodedNetworkHubButtonManager.RodedNetworkHubButtonFinished += OnRodedNetworkHubClosed;
    });

    private void TryHideVNButton() => TryOnHubButton("[World Map View] Exception handled on hide VN Button: \n", () =>
    {
        RodedNetworkHubButtonManager.RemoveRodedNetworkHubButton(clearCache: true);
        StopListeningToHub();
    });

    private static void TryOnHubButton(string complaint, Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Devorni.LogError(complaint + exception.Message);
        }
    }

    private void StopListeningToHub()
    {
        RodedNetworkHubButtonManager.RodedNetworkHubButtonOpening -= OnRodedNetworkHubOpened;
        RodedNetworkHubButtonManager.RodedNetworkHubButtonFinished -= OnRodedNetworkHubClosed;
    }

    private void OnRodedNetworkHubOpened() => m_IsRodedNetWorkHubOpened = true;

    private void OnRodedNetworkHubClosed() => m_IsRodedNetWorkHubOpened = false;

    private void OnHubStatusChanged(RodedNetworkHubButtonStatus status)
    {
        if (m_ShowingPopup)
        {
            return;
        }
        switch (status)
        {
            case RodedNetworkHubButtonStatus.HIDDEN or RodedNetworkHubButtonStatus.SLIDING_OUT or RodedNetworkHubButtonStatus.IN_ACTIVE or RodedNetworkHubButtonStatus.INTERNAL_ERROR:
                ResetSettingsPanel();
                break;
            case RodedNetworkHubButtonStatus.WILL_DISPLAY or RodedNetworkHubButtonStatus.ACTIVE:
                MakeRoom();
                break;
        }
    }

    private void MakeRoom()
    {
        var isSimple = RodedNetworkHubButtonManager.CurrentButtonAnimationName.Contains(SimpleIcon, StringComparison.Ordinal);
        var room = RodedNetworkHubButtonManager.RodedNetworkHubButtonWidth + (isSimple ? SimpleOffset : ZARQHardwareManager.AspectRatio > IphoneXAspect ? SettingsOffsetVN : 0);
        PlaceSettingsPanel(m_SettingsButtonAnchorDefaultPosition - new Vector3(room, 0, 0));
    }

    private void ResetSettingsPanel()
    {
        if (!RodedNetworkHubButtonManager.IsRodedNetworkHubButtonVisible)
        {
            PlaceSettingsPanel(m_SettingsButtonAnchorDefaultPosition);
        }
    }

    private void PlaceSettingsPanel(Vector3 place)
    {
        m_SettingsButtonPanel.DefaultLocalPosition = place;
        m_SettingsButtonPanel.HideImmediate(false);
        m_SettingsButtonPanel.Show(0, playSFX: false, triggerCallback: false);
    }
}
