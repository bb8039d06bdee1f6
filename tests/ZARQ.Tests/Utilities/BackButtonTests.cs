/*
 * Builds a small flow of popups over a beach screen, opens one of them, presses back and checks
 * which view is then on top and with which parameters. xUnit makes a new instance per test, so the
 * constructor writes the content and launches the flow at BEACH afresh before each case. The tests
 * then go through OpenAndPressBack, which ties a back button service to the flow for a single
 * press. What the service decided is read from Top afterwards.
 */
using System.Collections.Generic;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Minigames;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

/// <summary>The back key in the screens that lie over a game.</summary>
public sealed class BackButtonTests : GameTest
{
    private readonly SandboxBackButtonService _town = new();

    public BackButtonTests()
    {
        // The actions for the four popups share their key with the view they open, which lets
        // OpenAndPressBack compare Top.Key with the action it triggered. GO_TO_QUIT_PROMPT is the
        // exception: it leads to QUESTION, which borrows the Beach scene and so needs no screen of
        // its own.
        Write("XML/Flow/Flow.xml", """
            <flow>
              <action key="FIRST_MAP" view="FIRST_MAP" popup="true" /> <action key="TRAY" view="TRAY" popup="true" />
              <action key="FILM" view="FILM" popup="true" /> <action key="READY" view="READY" popup="true" /> <action key="GO_TO_QUIT_PROMPT" view="QUESTION" popup="true" />
              <view key="BEACH" name="Beach" /> <view key="QUESTION" name="Beach" />
              <view key="FIRST_MAP" name="FirstMap"><action key="CLOSE" /></view> <view key="TRAY" name="Tray" defaultAction="CLOSE"><action key="CLOSE" /></view>
              <view key="FILM" name="Film"><action key="CLOSE" /></view> <view key="READY" name="Ready"><action key="CLOSE" /></view>
            </flow>
            """);
        WriteScreen("Beach", "\"View\"");
        WriteScreen("FirstMap", "\"WorldMapView\"");
        WriteScreen("Tray", "\"CTTray\", { \"type\": \"CharacterTrayView\", \"m_Tray\": \".\" }");
        Write("News.asset.json", """{ "type": "ContentReleaseData" }""");
        // One object carries all the components, so the player's references can point to "."
        // instead of to children.
        WriteScreen("Film", """
            "VideoPlayer", { "type": "RodedVideoPlayer", "_player": "." }, "CanvasGroup", "ZUIButton",
            {
              "type": "ContentReleaseVideoPlayer", "m_VideoPlayer": ".", "m_ContentReleaseData": "News", "m_SkipButton": ".", "m_SkipButtonFace": ".", "m_CTAButton": ".",
              "m_VideoPanel": ".", "m_StartAnchor": ".", "m_MovingRoot": "."
            }
            """);
        WriteScreen("Ready", "\"MinigameReadyCheckView\"");
        FlowManager.Instance.Launch("XML/Flow", "", "BEACH");
        Frames(10);
    }

    private static View Top => FlowManager.Instance.CurrentView;

    /// <summary>
    /// The components go into the JSON as they are, so callers bring the quotes, and may add whole
    /// objects with fields.
    /// </summary>
    private void WriteScreen(string name, string components) => Write($"{name}.scene.json", $$"""{ "objects": [{ "name": "{{name}}", "components": [{{components}}] }] }""");

    /// <summary>
    /// The service must be initialized before the press, and the popup must be on top by then, or
    /// the press would test the wrong view. BackButtonReleasedAction returns a delegate, hence the
    /// second pair of parentheses that runs it.
    /// </summary>
    private void OpenAndPressBack(AndroidBackButtonService service, string screen, Dictionary<string, object> parameters = null)
    {
        service.Initialize(null);
        Assert.True(FlowManager.Instance.TriggerAction(screen, parameters));
        Frames(10);
        Assert.Equal(screen, Top.Key);
        FlowManager.Instance.BackButtonReleasedAction()();
        // A film shrinks back to where it came from.
        Frames(45);
        service.Dispose();
    }

    /// <summary>
    /// FIRST_MAP ends at the quit question although its view has a CLOSE action, while TRAY and
    /// FILM fall back to BEACH.
    /// </summary>
    [Theory]
    [InlineData("FIRST_MAP", "QUESTION")]
    [InlineData("TRAY", "BEACH")]
    [InlineData("FILM", "BEACH")]
    public void It_closes_what_can_be_closed_and_asks_where_there_is_nothing_beneath(string screen, string then)
    {
        OpenAndPressBack(_town, screen);
        Assert.Equal(then, Top.Key);
        // Without parameters the left side is null, and null == true is false, so a view that got
        // none passes as well.
        Assert.False(Top.Parameters?.ContainsKey("CHARACTER_SELECTED") == true);
    }

    [Fact]
    public void A_screen_closes_whatever_must_not_be_broken_off_beneath_it()
    {
        _town.ForceIgnoreBackButton = true;
        OpenAndPressBack(_town, "TRAY");
        Assert.Equal("BEACH", Top.Key);
    }

    [Fact]
    public void Who_leaves_the_first_choice_of_a_pup_gets_the_usual_one()
    {
        // The same press without IsAppLaunch hands over no CHARACTER_SELECTED, as the theory above
        // checks; with it, BEACH receives DORVO.
        OpenAndPressBack(_town, "TRAY", new() { ["IsAppLaunch"] = true });
        Assert.Equal("BEACH", Top.Key);
        Assert.Equal(CharacterName.DORVO, Top.Parameters["CHARACTER_SELECTED"]);
    }

    [Fact]
    public void Before_a_minigame_it_begins_the_game()
    {
        OpenAndPressBack(new MinigamesBackButtonService(), "READY");
        Assert.Equal("BEACH", Top.Key);
        Assert.Equal(true, Top.Parameters[MinigameReadyCheckView.FlowParameters.READY_CHECK_PARAMETER]);
    }
}
