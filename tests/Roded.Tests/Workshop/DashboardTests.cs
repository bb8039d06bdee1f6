using System.Linq;
using Engine.Device;
using Roded.Debugging;
using Roded.Workshop;

namespace Roded.Tests.Workshop;

public class DashboardTests : RodedTest
{
    [Fact]
    public void Tabs_that_are_wanted_from_the_start_on_are_a_list_of_names()
    {
        SerializableTab statistics = new StatisticsTab(), console = new EngineConsoleTab();
        statistics.UpdatePrewarmState(true);
        console.UpdatePrewarmState(true);
        console.UpdatePrewarmState(true);
        Assert.Equal("Statistics,Engine Console", Preferences.GetText(SerializableTab.PrewarmSaveKey));
        statistics.UpdatePrewarmState(false);
        Assert.Equal((false, true), (statistics.GetPrewarmState(), console.GetPrewarmState()));
        console.UpdatePrewarmState(false);
        Assert.False(Preferences.Has(SerializableTab.PrewarmSaveKey));
    }

    [Fact]
    public void A_released_game_has_only_the_tabs_that_its_configuration_names()
    {
        Dashboard.Activate();
        Assert.NotNull(Dashboard.GetContent("Engine Console"));
        Assert.Null(Dashboard.GetContent("Settings"));
        Dashboard.Deactivate();
        BuildInfo.IsDevelopmentBuild = true;
        try
        {
            Dashboard.Activate();
            Assert.NotNull(Dashboard.GetContent("Settings"));
            Dashboard.Deactivate();
        }
        finally
        {
            BuildInfo.IsDevelopmentBuild = false;
        }
    }

    [Fact]
    public void The_console_counts_what_repeats_and_keeps_the_newest_lines()
    {
        Dashboard.Activate();
        Dashboard.LoadContent("Engine Console");
        for (var i = 0; i < 203; i++)
        {
            Devorni.Log("Ducks", $"duck {i / 2}");
        }
        Dashboard.Deactivate();
        var console = new EngineConsoleTab();
        Assert.Equal(("[Ducks] duck 0", 2), (console.ConsoleEvents[0].Message, console.ConsoleEvents[0].Count));
        for (var i = 0; i < 150; i++)
        {
            Devorni.Log("Ducks", $"other {i}");
        }
        console.UnloadElements();
        Assert.Equal((200, "[Ducks] other 149"), (console.ConsoleEvents.Count, console.ConsoleEvents.Last().Message));
    }
}
