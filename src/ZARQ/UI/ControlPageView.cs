using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using Roded.UI;
using Roded.UI.Utilities;
using Roded.UI.Views;
using Roded.UI.Views.Dialogs;

namespace ZARQ.UI;

/// <summary>Shows all controls of the game on one page, for people who build screens.</summary>
public sealed class ControlPageView : ZUIView
{
    [Authored, Needed]
    private ZUIButton m_Story;

    [Authored, Needed]
    private ZUIButton m_Offline;

    [Authored, Needed]
    private ZUIButton m_Sign;

    [Authored, Needed]
    private ZUIDropdown m_Pup;

    /// <summary>Looks over the edge, with the face of the chosen pup.</summary>
    [Authored, Needed]
    private UIElementBehaviour m_Friend;

    [Authored, Needed]
    private ZUIImage m_Face;

    [Authored, Needed]
    private ZUIToggle m_Sounds;

    [Authored, Needed]
    private ZUISlider m_Volume;

    [Authored, Needed]
    private SpriteSwapper m_Speaker;

    [Authored, Needed]
    private ZUIToggle m_Night;

    /// <summary>The dark parts of the page at night.</summary>
    [Authored]
    private GraphicFader[] m_Darkness = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        m_Pup.ValueChanged += _ => m_Friend.Hide();
        m_Friend.Hidden += _ => ShowFriend();
        m_Sounds.ValueChanged += _ =>
        {
            SetVolume();
            m_Speaker.Next();
        };
        m_Volume.ValueUpdated += _ => SetVolume();
        SetVolume();
        m_Night.ValueChanged += SetNight;
        m_Sign.Released += static _ => AskForBall();
        m_Story.Released += static _ => TellStory();
        m_Offline.Released += static _ => NetworkReachabilityDialog.ShowNetworkUnreachable(null);
    }

    protected override void OnDestroyed()
    {
        SoundListener.MasterVolume = 1;
        base.OnDestroyed();
    }

    private void ShowFriend()
    {
        m_Face.Sprite = m_Pup.Options[m_Pup.Value].Picture;
        AudioManager.Instance?.PlayVOSFX($"PUP_REACTIONS_BARK_{m_Pup.CurrentSelection.ToUpperInvariant()}_1");
        m_Friend.Show();
    }

    private void SetVolume() => SoundListener.MasterVolume = m_Sounds.IsOn ? m_Volume.Value : 0;

    private void SetNight(bool isNight)
    {
        foreach (var part in m_Darkness)
        {
            if (isNight)
            {
                part.FadeIn();
            }
            else
            {
                part.FadeOut();
            }
        }
    }

    private static void AskForBall() => new DialogBuilder
    {
        FlowAction = "GO_TO_SIGN_PAGE",
        IsLocalized = true,
        TitleText = "PAGE_SIGN_TITLE",
        MessageText = "PAGE_SIGN_MESSAGE",
        ConfirmButtonText = "PAGE_SIGN_YES",
        CancelButtonText = "CANCEL_BUTTON_MSG",
    }.ShowDialog();

    private static void TellStory()
    {
        var builder = new DialogBuilder { IsLocalized = true, TitleText = "PAGE_STORY_TITLE", ScrollMessageText = "PAGE_STORY", ConfirmButtonText = "CONFIRM_BUTTON_MSG" };
        builder.Confirmed += static () => DialogBuilder.TriggerFlowAction(DialogPromptView.FlowActions.Close, null);
        builder.ShowDialog();
    }
}
