using System.Linq;
using Engine;
using Engine.Objects;
using Roded.Saving;
using Roded.Workshop;

namespace Roded.Tests.Workshop;

public class StatisticsTests : RodedTest
{
    private const string Draws = "Roded.Debugging.Dashboard.Statistics.Profilers.DrawCallsCountRecorder";

    [Fact]
    public void The_usual_three_figures_run_until_others_are_chosen()
    {
        Statistics.EnableDefaultOptions();
        Assert.Equal(["Vertices Count", "Triangles Count", "Total Used Memory"], Statistics.GetProfilerIds.Select(Statistics.GetLabelNameForId));
        Assert.NotEqual("0", Statistics.GetUpdatedDataForId(Statistics.GetProfilerIds[2]));
        Statistics.UpdateProfilerList([Draws, "No such thing"]);
        Assert.Equal([Draws], Statistics.GetProfilerIds);
        Assert.Equal("", Statistics.GetUpdatedDataForId(new TotalUsedMemoryRecorder().FullName));
    }

    [Fact]
    public void Chosen_figures_are_over_the_game_again_after_a_start()
    {
        SaveManager.PrewarmInstance();
        var tab = new StatisticsTab();
        tab.SetLaunchValues([Draws]);
        Dashboard.Prewarm();
        Assert.Equal([Draws], Statistics.GetProfilerIds);
        Assert.Single(Scenes.FindComponents<StatisticsOverlay>());
        tab.ClearLaunchValues();
        Statistics.UpdateProfilerList([]);
        new StatisticsTab().Load();
        Assert.Empty(Statistics.GetProfilerIds);
    }

    [Fact]
    public void They_come_as_soon_as_the_saves_are_there() => DashboardTests.InDevelopment(static () =>
    {
        SaveManager.PrewarmInstance();
        new StatisticsTab().SetLaunchValues([Draws]);
        SaveManager.Instance.Save();
        App.End();
        App.Start(App.Options);
        DashboardActivator.Initialize();
        Assert.Empty(Statistics.GetProfilerIds);
        SaveManager.PrewarmInstance();
        DataAsset.Create<DashboardInitializer>().Initialize();
        Assert.Equal([Draws], Statistics.GetProfilerIds);
    });

    [Fact]
    public void The_frame_rate_is_the_mean_of_the_last_frames()
    {
        Statistics.SamplingSize = 3;
        var display = new AverageFpsDisplay();
        foreach (var seconds in new[] { 1f, 0.1f, 0.05f })
        {
            display.Add(seconds);
        }
        Assert.Equal("15", display.Text);
    }
}
