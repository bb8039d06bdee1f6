/*
 * Runs a TimedEventsManager through simulated frames and checks the events it reports and the
 * lines it logs. Make builds the manager and collects ended timers in _ended as name, tenths of a
 * second and id. The restart test skips Make for its second manager and counts log lines instead.
 */
using System.Collections.Generic;
using System.IO;
using Roded.Analytics.TimedEvents;
using Roded.Saving;
using Roded.UserData;

namespace Roded.Tests.Analytics;

public sealed class TimedEventsTests : RodedTest
{
    private readonly List<(string Name, int Tenths, string Id)> _ended = [];

    public TimedEventsTests() => SaveManager.PrewarmInstance();

    [Fact]
    public void A_thing_is_timed_until_it_ends_or_begins_again()
    {
        using var manager = Make();
        // The keys go in as b, a and come out sorted in the log, with quotes doubled. The manager
        // also writes EVENT_ID into this same dictionary, which the test reads back below.
        var parameters = new Dictionary<string, string> { ["b"] = "say \"hi\"", ["a"] = "1" };
        manager.StartTimedEvent("Puzzle", parameters);
        Frames(20, 0.1f);
        manager.StartTimedEvent("Puzzle", null);
        Frames(10, 0.1f);
        manager.EndTimedEvent("Puzzle", null);
        // A second end finds nothing running and must not report again.
        manager.EndTimedEvent("Puzzle", null);
        Assert.Equal([("Puzzle", 20, parameters["EVENT_ID"]), ("Puzzle", 10, _ended[1].Id)], _ended);
        Assert.EndsWith("_0", _ended[0].Id);
        Assert.EndsWith("_1", _ended[1].Id);
        Assert.EndsWith("\"a: 1; b: say \"\"hi\"\"\"", File.ReadAllLines(manager.Logger.LogFilePath)[0]);
    }

    [Fact]
    public void Short_parts_are_put_together_and_long_ones_cut()
    {
        using var manager = Make();
        manager.FlushThreshold = 10;
        manager.StartTimedEvent("Puzzle", null);
        Frames(40, 0.1f);
        manager.EndTimedEvent("Puzzle", null);
        // 4 s stay below the threshold of 10 and are held back. With the next 6.5 s the sum passes
        // 10, so one event of about 100 tenths comes while the timer still runs.
        Assert.Empty(_ended);
        manager.StartTimedEvent("Puzzle", null);
        Frames(65, 0.1f);
        Assert.InRange(Assert.Single(_ended).Tenths, 100, 101);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_ran_when_the_game_ended_is_told_at_the_next_start_unless_somebody_changed_it(bool isChanged)
    {
        Allow(SharedData.Events);
        using (var manager = Make())
        {
            manager.StartTimedEvent("Puzzle", null);
            Frames(62, 0.1f);
        }
        // Disposing saved the running timer under "Test". An altered save must be dropped, so no
        // line is logged.
        if (isChanged)
        {
            SaveManager.Instance.Save("Test", SaveManager.Instance.Load("Test", "").Replace("Puzzle", "Cheating"), true);
        }
        var after = new TimedEventsManager("Test");
        after.Dispose();
        var lines = File.Exists(after.Logger.LogFilePath) ? File.ReadAllLines(after.Logger.LogFilePath).Length : 0;
        Assert.Equal(isChanged ? 0 : 1, lines);
    }

    private TimedEventsManager Make()
    {
        var manager = new TimedEventsManager("Test");
        manager.OnEventEnded += timer => _ended.Add((timer.EventName, (int)(timer.AccumulatedTime * 10 + 0.5f), timer.EventId));
        return manager;
    }
}
