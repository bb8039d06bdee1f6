using Roded.Flow;

namespace Roded.Tests.Flow;

public sealed class RodedFlowDynamicAttributeProviderTests : RodedTest
{
    [Fact]
    public void Crash_reports_hear_where_the_player_is_once_there_is_a_flow()
    {
        var provider = new RodedFlowDynamicAttributeProvider();
        Assert.Empty(provider.GetAttributes());
        _ = FlowManager.Instance;
        var attributes = provider.GetAttributes();
        Assert.Equal(("Unavailable", "", ""), (attributes["roded.flow.active_scene"], attributes["roded.flow.previous_active_scene"], attributes["roded.flow.previous_action"]));
    }
}
