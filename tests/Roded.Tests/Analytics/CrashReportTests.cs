using System.IO;
using System.Linq;
using System.Threading;
using Engine.Device;
using Engine.Objects;
using Roded.Analytics.Crashes;
using Roded.CrashReports;
using Roded.Tests.Networking;
using Roded.UserData;

namespace Roded.Tests.Analytics;

public class CrashReportTests : RodedTest
{
    [Fact]
    public void A_report_is_sent_once_and_only_when_a_grown_up_has_agreed()
    {
        using var server = new LocalServer(static _ => new("thanks"));
        Write("Configs/BacktraceSettings.json", $$"""{ "Enabled": true, "ServerAddress": "{{server.Address}}", "ReportsPerMinute": 6000 }""");
        Directory.CreateDirectory(UserFiles.PathOf("Crashes"));
        File.WriteAllText(UserFiles.PathOf("Crashes/2026-12-27 10-00.txt"), "The roof fell in.");
        DataAsset.Create<BacktraceInitializer>().Initialize();
        RunUntil(() => false, seconds: 1);
        Assert.Empty(server.Questions);

        Allow(SharedData.Crashes, server.Address);
        RunUntil(() => !server.Questions.IsEmpty, seconds: 20);
        RunUntil(() => false, seconds: 1);
        Assert.Equal("The roof fell in.", Assert.Single(server.Questions).Body);
    }

    [Fact]
    public void The_latest_report_is_known_as_the_latest()
    {
        CrashReport.Write("The roof fell in.");
        CrashReport.Write("The floor, too.");
        Assert.Equal(["The floor, too.", "The roof fell in."], CrashReport.All.Select(File.ReadAllText));
    }

    private static void RunUntil(System.Func<bool> isDone, int seconds)
    {
        for (var i = 0; i < seconds * 60 && !isDone(); i++)
        {
            Frames(1);
            Thread.Sleep(5);
        }
    }
}
