using System.Collections.Generic;
using Engine;
using Engine.Motion;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Roded.Audio;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.Minigames;

/// <summary>The card of a minigame, in the colours of its pup. The game begins when it closes.</summary>
public class MinigameReadyCheckView : View
{
    public static class FlowParameters
    {
        public const string READY_CHECK_PARAMETER = "ReadyCheck";
    }

    private const string ComingSound = "ZARQ_Transi_Titlecard_Down";
    private const string GoingSound = "ZARQ_Transi_Titlecard_Up";

    [Authored]
    protected CharacterName m_CharacterName;

    [Authored]
    protected TimelinePlayer m_OnViewLoadedTimeline;

    /// <summary>Plays once the player has said yes; the card closes at its end.</summary>
    [Authored]
    protected TimelinePlayer m_OnPlayTimeline;

    [Authored, Needed]
    protected Button m_PlayButton;

    /// <summary>The moving picture: small fingers want to join in, and mean the same.</summary>
    [Authored]
    protected Button m_PictureButton;

    /// <summary>The line with the name of the game.</summary>
    [Authored]
    protected string m_TitleCardVO = "";

    [Authored, Needed]
    protected EliteUIPanel m_Panel;

    [Authored]
    protected CharacterUIDefinition m_CharacterUIDefinition;

    /// <summary>The parts of the card in the pup's colour.</summary>
    [Authored]
    protected List<Graphic> m_RenderersUsingBaseColorRamp = [];

    /// <summary>The parts of the card in the pup's lighter colour.</summary>
    [Authored]
    protected List<Graphic> m_RenderersUsingTopColorRamp = [];

    private bool _isClosing;

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        Initialize();
    }

    /// <summary>At once, as if the play button had done all it does.</summary>
    public void CloseView()
    {
        // A second word would close the game itself.
        if (!_isClosing)
        {
            _isClosing = FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE, new() { [FlowParameters.READY_CHECK_PARAMETER] = true }) == true;
        }
    }

    protected virtual void Initialize()
    {
        if (Alive(m_CharacterUIDefinition))
        {
            m_RenderersUsingBaseColorRamp.ForEach(graphic => graphic.Color = m_CharacterUIDefinition.GetBaseColor(m_CharacterName));
            // Lirra's second colour is white, as the card is.
            m_RenderersUsingTopColorRamp.ForEach(graphic => graphic.Color = m_CharacterName == CharacterName.LIRRA ? m_CharacterUIDefinition.GetBaseColor(m_CharacterName) : m_CharacterUIDefinition.GetTopColor(m_CharacterName));
        }
        m_PlayButton.Clicked += OnPlayButtonFire;
        IfAlive(m_PictureButton)?.Clicked += OnPictureFire;
        IfAlive(m_OnViewLoadedTimeline)?.Play();
        IfAlive(m_OnPlayTimeline)?.Stopped += OnPlayTimelineDone;
        PlayTitleCardVO();
        m_Panel.Initialize();
        m_Panel.Show(playSFX: false, triggerCallback: true);
        AudioManager.Instance?.PlayUISFX(ComingSound);
    }

    protected virtual void PlayTitleCardVO()
    {
        if (m_TitleCardVO.Length > 0)
        {
            VOController.PlayVoiceOver(m_TitleCardVO);
        }
    }

    protected virtual void Dispose()
    {
        IfAlive(m_PlayButton)?.Clicked -= OnPlayButtonFire;
        IfAlive(m_PictureButton)?.Clicked -= OnPictureFire;
        IfAlive(m_OnPlayTimeline)?.Stopped -= OnPlayTimelineDone;
    }

    protected virtual void OnPictureFire() => OnPlayButtonFire();

    protected virtual void OnPlayButtonFire()
    {
        m_PlayButton.Clicked -= OnPlayButtonFire;
        IfAlive(m_PictureButton)?.Clicked -= OnPictureFire;
        m_Panel.Hide(playSFX: false, triggerCallback: true);
        AudioManager.Instance?.PlayUISFX(GoingSound);
        if (Alive(m_OnPlayTimeline))
        {
            m_OnPlayTimeline.Play();
        }
        else
        {
            CloseView();
        }
    }

    protected virtual void UpdateTimelines(float deltaTime)
    {
        TimelineUtility.AdvanceTimeline(m_OnViewLoadedTimeline, deltaTime);
        TimelineUtility.AdvanceTimeline(m_OnPlayTimeline, deltaTime);
    }

    protected override void OnFrame() => UpdateTimelines(Clock.Delta);

    protected override void OnDestroyed()
    {
        Dispose();
        base.OnDestroyed();
    }

    private void OnPlayTimelineDone(TimelinePlayer timeline) => CloseView();
}
