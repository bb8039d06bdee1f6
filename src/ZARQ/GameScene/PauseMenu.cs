using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.AgeGates;
using Roded.Audio;
using Roded.Flow;
using Roded.Settings;
using Roded.UI;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.GameScene;

/// <summary>The buttons of the pause menu; each kind of game has its own subclass.</summary>
public class PauseMenu : SceneComponent
{
    [Authored]
    protected Button m_ContinueButton;

    [Authored]
    protected Button m_HomeButton;

    /// <summary>Opens the settings, after a question that only grown-ups can answer.</summary>
    [Authored]
    protected Button m_SettingsButton;

    [Authored]
    protected ZUIToggle m_MusicToggleButton;

    [Authored]
    protected ZUIToggle m_SoundToggleButton;

    [Authored]
    protected ZUIToggle m_VoiceToggleButton;

    [Authored]
    protected TimelinePlayer m_ShowTimeline;

    [Authored]
    protected Transform m_VisualContainer;

    /// <summary>All of the picture beside the card: a tap there goes on as well.</summary>
    [Authored]
    protected Button m_Beside;

    public virtual void Initialize()
    {
        SetupButtons();
        if (Alive(m_VisualContainer))
        {
            m_VisualContainer.LocalPosition = Vector3.Zero;
        }
        if (Alive(m_ShowTimeline))
        {
            m_ShowTimeline.Play();
        }
    }

    public virtual void Dispose()
    {
        if (Alive(m_ShowTimeline))
        {
            m_ShowTimeline.Stop();
        }
        if (Alive(m_ContinueButton))
        {
            m_ContinueButton.Clicked -= OnContinueButtonFired;
        }
        if (Alive(m_Beside))
        {
            m_Beside.Clicked -= OnContinueButtonFired;
        }
        if (Alive(m_HomeButton))
        {
            m_HomeButton.Clicked -= OnHomeButtonFired;
        }
        if (Alive(m_SettingsButton))
        {
            m_SettingsButton.Clicked -= OnSettingsButtonFired;
        }
        IfAlive(m_MusicToggleButton)?.ValueChanged -= OnMusicTurned;
        IfAlive(m_SoundToggleButton)?.ValueChanged -= OnSoundTurned;
        IfAlive(m_VoiceToggleButton)?.ValueChanged -= OnVoiceTurned;
    }

    public virtual void TriggerBackButton()
    {
    }

    public virtual void ResumeScene()
    {
        // A flow that is still opening this menu would drop it, and the game would run on beneath.
        if (FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.CLOSE))
        {
            Locator.Get<PauseService>()?.ResumeGame();
        }
    }

    protected virtual void TriggerHomeButtonAction()
    {
    }

    protected virtual void SetupButtons()
    {
        if (Alive(m_ContinueButton))
        {
            m_ContinueButton.Clicked += OnContinueButtonFired;
        }
        if (Alive(m_Beside))
        {
            m_Beside.Clicked += OnContinueButtonFired;
        }
        if (Alive(m_HomeButton))
        {
            m_HomeButton.Clicked += OnHomeButtonFired;
        }
        if (Alive(m_SettingsButton))
        {
            m_SettingsButton.Clicked += OnSettingsButtonFired;
        }
        SetUpToggle(m_MusicToggleButton, UserPreferences.MusicEnabled, OnMusicTurned);
        SetUpToggle(m_SoundToggleButton, UserPreferences.SoundEffectsEnabled, OnSoundTurned);
        SetUpToggle(m_VoiceToggleButton, AudioManager.Existing?.IsVOEnabled ?? UserPreferences.VoiceoversEnabled, OnVoiceTurned);
    }

    // Each change can be heard at once, and is saved.
    private static void OnMusicTurned(bool isOn) => UserPreferences.MusicEnabled = isOn;

    private static void OnSoundTurned(bool isOn) => UserPreferences.SoundEffectsEnabled = isOn;

    // Not saved, so the voices come back with the next start: children who can't read need them. Only grown-ups switch them off for good.
    private static void OnVoiceTurned(bool isOn) => UserPreferences.SetVoiceoversEnabled(isOn, saveState: false);

    private static void SetUpToggle(ZUIToggle toggle, bool isOn, Action<bool> onTurned)
    {
        if (Alive(toggle))
        {
            toggle.SetQuietly(isOn);
            toggle.ValueChanged += onTurned;
        }
    }

    private void OnContinueButtonFired() => ResumeScene();

    private void OnHomeButtonFired() => TriggerHomeButtonAction();

    private void OnSettingsButtonFired()
    {
        if (IfAlive(SettingsInitializer.Configuration)?.ShouldUseAgeGate == false)
        {
            GoToSettings();
            return;
        }
        var gate = new AgeGateBuilder { NoteMessage = "AGEGATE_SETTINGS" };
        gate.Closed += OnAgeGateClosed;
        gate.ShowAgeGate();
        SetVisible(false);
    }

    private void OnAgeGateClosed(AgeGateChallengeResult result)
    {
        if (result == AgeGateChallengeResult.Success)
        {
            GoToSettings();
        }
        else
        {
            ResumeScene();
        }
    }

    private static void GoToSettings() => FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.GO_TO_SETTINGS);

    private void SetVisible(bool isVisible)
    {
        if (Alive(m_VisualContainer))
        {
            m_VisualContainer.SceneObject.SetActive(isVisible);
        }
        // The question lies there now.
        IfAlive(m_Beside)?.SceneObject.SetActive(isVisible);
    }
}
