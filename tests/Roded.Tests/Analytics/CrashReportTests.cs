using System.IO;
using System.Linq;
using System.Threading;
using Engine;
using Engine.Device;
using Engine.Objects;
using Roded.Analytics.Crashes;
using Roded.CrashReports;
using Roded.Saving;
using Roded.Tests.Networking;
using Roded.UserData;

namespace Roded.Tests.Analytics;

public class CrashReportTests : RodedTest
{
    [Fact]
    public void A_report_is_sent_once_and_only_when_a_grown_up_had_agreed_before()
    {
        using var server = new LocalServer(static _ => new("thanks"));
        Write("Configs/BacktraceSettings.json", $$"""{ "Enabled": true, "ServerAddress": "{{server.Address}}", "ReportsPerMinute": 6000 }""");
        Directory.CreateDirectory(UserFiles.PathOf("Crashes"));
        File.WriteAllText(UserFiles.PathOf("Crashes/2026-12-26 10-00.txt"), "That was private.");
        SaveManager.PrewarmInstance();
        DataAsset.Create<BacktraceInitializer>().Initialize();
        Wait();
        Assert.Empty(server.Questions);

        Allow(SharedData.Crashes, server.Address);
        Wait();
        Assert.Empty(server.Questions);

        // The next run finds what this one leaves.
        File.WriteAllText(UserFiles.PathOf("Crashes/2026-12-27 10-00.txt"), "The roof fell in.");
        App.End();
        App.Start(App.Options);
        SaveManager.PrewarmInstance();
        DataAsset.Create<BacktraceInitializer>().Initialize();
        Until(() => !server.Questions.IsEmpty);
        Wait();
        Assert.Equal("The roof fell in.", Assert.Single(server.Questions).Body);
    }

    [Fact]
    public void The_latest_report_is_known_as_the_latest()
    {
        for (var i = 0; i < 7; i++)
        {
            CrashReport.Write($"Wall {i} fell in.");
        }
        Assert.Equal(["Wall 6 fell in.", "Wall 5 fell in.", "Wall 4 fell in.", "Wall 3 fell in.", "Wall 2 fell in."], CrashReport.All.Select(File.ReadAllText));
    }

    [Fact]
    public void A_report_stays_even_when_a_clock_was_ahead_before()
    {
        Directory.CreateDirectory(CrashReport.PathOf(""));
        for (var day = 1; day < 10; day++)
        {
            File.WriteAllText(CrashReport.PathOf($"2999-12-0{day} 10-00-00.txt"), "The clock fell in.");
        }
        CrashReport.Write("The roof fell in.");
        Assert.Equal(["The clock fell in.", "The clock fell in.", "The clock fell in.", "The clock fell in.", "The roof fell in."], CrashReport.All.Select(File.ReadAllText));
    }

    [Fact]
    public void A_report_names_nobody_and_stays_small()
    {
        CrashReport.Prepare();
        CrashReport.Hear(LogType.Log, null, "Saved " + UserFiles.PathOf("x"));
        CrashReport.Hear(LogType.Error, null, new string('y', 7_000_000));
        var report = CrashReport.Compose("The roof fell in.");
        Assert.Contains("Saved ~", report);
        Assert.DoesNotContain(App.Options.UserFolder, report);
        Assert.InRange(report.Length, 0, 50_000);
    }

    // Long enough for a report to arrive.
    private static void Wait()
    {
        for (var i = 0; i < 60; i++)
        {
            Frames(1);
            Thread.Sleep(5);
        }
    }
}
