using System.Linq;
using Engine.Device;
using Roded.Debugging;
using Roded.Saving;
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
        InDevelopment(static () =>
        {
            Dashboard.Activate();
            Assert.NotNull(Dashboard.GetContent("Settings"));
            Dashboard.Deactivate();
        });
    }

    [Theory]
    [InlineData(false, 3, 5, false)]
    [InlineData(true, 2, 5, false)]
    [InlineData(true, 3, 25, false)]
    [InlineData(true, 3, 23, true)]
    public void Three_quick_taps_at_the_upper_edge_open_it_for_developers_only(bool isDevelopment, int taps, int framesBetween, bool opens)
    {
        void Tap()
        {
            DashboardActivator.Initialize();
            for (var i = 0; i < taps; i++)
            {
                Input.MoveMouse(new(Window.Width / 2f, Window.Height - 5));
                Input.SetMouseButton(true);
                Frames(1);
                Input.SetMouseButton(false);
                Frames(framesBetween - 1);
            }
            Assert.Equal(opens, Dashboard.IsOpen);
        }
        if (isDevelopment)
        {
            InDevelopment(Tap);
        }
        else
        {
            Tap();
        }
    }

    [Fact]
    public void Opened_tabs_stand_in_their_saved_order_without_gaps()
    {
        SaveManager.PrewarmInstance();
        foreach (var (name, index) in new[] { ("Statistics", 7), ("Home", 3), ("Engine Console", 0) })
        {
            SaveManager.Instance.Save(Dashboard.TabIndexPrefix + name, index, true);
        }
        Dashboard.Activate();
        Assert.Equal(["Engine Console", "Home", "Statistics"], Dashboard.GetOrderedTabs().Values.Select(static tab => tab.ContentName));
        Dashboard.Deactivate();
        Assert.Equal((0, 1, 2), (Index("Engine Console"), Index("Home"), Index("Statistics")));

        static int Index(string name) => SaveManager.Instance.Load(Dashboard.TabIndexPrefix + name, -1);
    }

    [Fact]
    public void Both_examples_show_one_element_of_each_kind_and_take_them_away_again() => InDevelopment(static () =>
    {
        Dashboard.Activate();
        foreach (var name in new[] { "Example Content", "Example Content Elements" })
        {
            var tab = (IAutoLayoutContent)Dashboard.GetContent(name);
            Dashboard.LoadContent(name);
            Assert.Equal([typeof(InputContentElement), typeof(TextContentElement), typeof(ButtonContentElement)], tab.Elements.Select(static element => element.GetType()));
            Dashboard.LoadContent("Home");
            Assert.Empty(tab.Elements);
        }
        Dashboard.Deactivate();
    });

    internal static void InDevelopment(System.Action act)
    {
        BuildInfo.IsDevelopmentBuild = true;
        try
        {
            act();
        }
        finally
        {
            BuildInfo.IsDevelopmentBuild = false;
        }
    }
}
