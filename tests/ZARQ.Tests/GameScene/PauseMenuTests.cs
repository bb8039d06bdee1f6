using Roded.Flow;

namespace ZARQ.Tests.GameScene;

public sealed class PauseMenuTests : GameTest
{
    [Theory]
    [InlineData("CLOSE")]
    [InlineData("TO_TITLE")]
    public void The_back_button_is_free_again_however_the_menu_goes(string way)
    {
        Write("XML/Flow/Flow.xml", """
            <flow>
              <action key="PAUSE" view="PAUSE" popup="true" /> <action key="TO_TITLE" view="TITLE" />
              <view key="TOWN" name="Town" /> <view key="TITLE" name="Title" /> <view key="PAUSE" name="Pause"><action key="CLOSE" /></view>
            </flow>
            """);
        Write("Town.scene.json", """{ "objects": [{ "name": "Town", "components": ["View"] }] }""");
        Write("Title.scene.json", """{ "objects": [{ "name": "Title", "components": ["View"] }] }""");
        Write("Pause.scene.json", """{ "objects": [{ "name": "Pause", "components": ["SandboxPauseMenu", { "type": "PauseMenuView", "m_PauseMenu": "." }] }] }""");
        var flow = FlowManager.Instance;
        flow.Launch("XML/Flow", "", "TOWN");
        Frames(10);
        Assert.True(flow.TriggerAction("PAUSE"));
        Frames(10);
        Assert.NotNull(flow.BackButtonReleasedAction());
        Assert.True(flow.TriggerAction(way));
        Frames(10);
        Assert.False(flow.IsViewOnTheStack("PAUSE"));
        Assert.Null(flow.BackButtonReleasedAction());
    }
}
