using Engine.Objects;
using Roded.UI;
using Roded.UI.Navigation;
using Roded.UI.Views;
using Roded.UI.Views.Dialogs;

namespace ZARQ.UI;

/// <summary>Every control of the game on one page, for those who build screens of them.</summary>
public sealed class ControlPageView : ZUIView
{
    [Authored]
    private ZUIButton m_Story;

    [Authored]
    private ZUIButton m_Offline;

    protected override void OnCreated()
    {
        base.OnCreated();
        m_Story.Released += static _ => TellStory();
        m_Offline.Released += static _ => NetworkReachabilityDialog.ShowNetworkUnreachable(null);
    }

    private static void TellStory()
    {
        var builder = new DialogBuilder { IsLocalized = true, TitleText = "PAGE_STORY_TITLE", ScrollMessageText = "PAGE_STORY", ConfirmButtonText = "CONFIRM_BUTTON_MSG" };
        builder.Confirmed += static () => DialogBuilder.TriggerFlowAction(DialogPromptView.FlowActions.Close, null);
        builder.ShowDialog();
    }
}

/// <summary>Links all controls of a page for the arrow keys.</summary>
public sealed class PageNavigationLayout : NavigationLayout
{
    [Authored]
    private NavigationGroup _group;

    public override void UpdateNavigationLinks()
    {
        if (Alive(_group))
        {
            _group.UpdateNavigationLinks();
        }
    }
}

/// <summary>Keeps away what only developers should see.</summary>
public sealed class DevelopmentOnly : SceneComponent
{
    protected override void OnCreated() => SceneObject.SetActive(Roded.QXV.Debugging.BuildInfo.IsDevelopmentBuild);
}
