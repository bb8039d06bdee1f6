/*
 * Checks the logging calls of Devorni, the tag switches of ConsoleLogger, the queue of
 * breadcrumbs, and two on-screen debugging aids. The test class is itself the engine log's sink:
 * its constructor takes the handler's place, and what gets through ends up in _lines as text. The
 * log, its filter, the engine logger and the build flag are static, so Dispose puts them back for
 * the tests that follow.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Engine.Screen.Letters;
using Roded.CrashReports;
using Roded.Debugging;

namespace Roded.Tests.Debugging;

public sealed class LoggerTests : RodedTest, ILogSink
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this still catches the handler that
    /// Dispose has to restore.
    /// </summary>
    private readonly ILogSink _handler = EngineLog.Default.Handler;
    private readonly List<string> _lines = [];

    public LoggerTests() => EngineLog.Default.Handler = this;

    public override void Dispose()
    {
        base.Dispose();
        ConsoleLogger.ResetEngineLogger();
        EngineLog.Default.Handler = _handler;
        EngineLog.Default.Filter = LogType.Log;
        BuildInfo.IsDevelopmentBuild = false;
    }

    void ILogSink.Write(LogType type, string tag, string message, object context) => _lines.Add($"{type} {tag} {message}");

    void ILogSink.WriteException(Exception exception, object context) => _lines.Add($"{exception.GetType().Name} {exception.Message}");

    [Fact]
    public void Lines_carry_their_tag_and_are_formatted_the_same_everywhere()
    {
        var culture = System.Globalization.CultureInfo.CurrentCulture;
        // A culture with a decimal comma, under which 1.5 must still be written with a point.
        System.Globalization.CultureInfo.CurrentCulture = new("de") { NumberFormat = { NumberDecimalSeparator = "," } };
        Devorni.Log("hello");
        Devorni.LogFormat("Area", "{0} m", 1.5);
        Devorni.LogWarning("Area", "careful");
        // The broken format must not throw; its text is logged as it stands, without the argument.
        Devorni.LogErrorFormat("Area", "{0} {1", 1);
        System.Globalization.CultureInfo.CurrentCulture = culture;
        Assert.Equal(["Log DEFAULT hello", "Log Area 1.5 m", "Warning Area careful", "Error Area {0} {1"], _lines);
    }

    [Fact]
    public void Exceptions_need_a_log_with_tags()
    {
        // No logger with tags has been set yet, so the exception goes nowhere.
        Devorni.LogException(new InvalidOperationException("lost"));
        Assert.Empty(_lines);

        // The second list holds the tags that are switched off, and "Quiet" is matched to "quiet"
        // whatever its case.
        ConsoleLogger.SetEngineLogger(new ConsoleLogger([], ["quiet"]));
        Devorni.LogException("Quiet", "lost too");
        Devorni.LogException(new InvalidOperationException("seen"));
        Devorni.LogExceptionFormat("Area", "{0}", 7);
        Assert.Equal(["InvalidOperationException seen", "Exception 7"], _lines);
    }

    [Fact]
    public void Tags_are_switched_whatever_their_case()
    {
        var logger = new ConsoleLogger(["Known"], []);
        var told = new List<string>();
        logger.TagAdded += (_, tag) => told.Add("added " + tag);
        logger.TagEnabled += (_, tag) => told.Add("enabled " + tag);
        logger.TagDisabled += (_, tag) => told.Add("disabled " + tag);
        logger.TagRemoved += (_, tag) => told.Add("removed " + tag);
        ConsoleLogger.SetEngineLogger(logger);

        // A tag not known before is told as added only, not as enabled too.
        logger.SetTagEnabled("New", true);
        logger.SetTagEnabled("Known", false);
        Devorni.LogWarning("KNOWN", "dropped");
        logger.SetTagEnabled("Known", true);
        Devorni.LogWarning("KNOWN", "written");
        // Removing a tag that isn't there raises no event.
        logger.RemoveTag("never");
        logger.RemoveTag("new");
        EngineLog.Info("the engine has no tag");

        // The engine's own line has an empty tag, hence the two spaces, and passes without being
        // switched on.
        Assert.Equal(["Warning KNOWN written", "Log  the engine has no tag"], _lines);
        Assert.Equal(["added New", "disabled Known", "enabled Known", "removed new"], told);
        logger.filterLogType = LogType.Error;
        Devorni.LogWarning("no error");
        Assert.Equal(2, _lines.Count);
    }

    [Fact]
    public void Breadcrumbs_wait_for_the_crash_reports_and_the_oldest_are_forgotten()
    {
        Devorni.SetBacktraceAttributes("view", "A");
        Devorni.SetBacktraceAttributes(new Dictionary<string, string> { ["view"] = "B" });
        // Makes 101 breadcrumbs, step 0 to step 100. The queue holds 100, so step 0 has gone.
        for (var i = 0; i <= 100; i++)
        {
            Devorni.LogBacktraceBreadcrumb($"step {i}");
        }
        Assert.Equal("B", BacktraceWrapper.QueuedAttributes["view"]);
        Assert.Equal("step 1", System.Linq.Enumerable.First(BacktraceWrapper.QueuedBreadcrumbs).Message);
    }

    /// <summary>
    /// Blanks around a tag and empty entries are dropped on the way, including the one that the
    /// added semicolon makes.
    /// </summary>
    [Fact]
    public void Tags_keep_a_text_form()
        => Assert.Equal(["A", "B"], Devorni.TagsFromText(Devorni.TagsToText([" A ", "", "B"]) + " ;"));

    [Fact]
    public void The_frame_rate_is_read_every_half_second()
    {
        var thing = new SceneObject("Rate", active: false);
        var rate = thing.AddComponent<ShowFPS>();
        // The field is set while the object is inactive, so the component finds it in place once
        // it wakes.
        Engine.Content.AuthoredType.Of(typeof(ShowFPS)).Find("_showFPS")!.Set(rate, true);
        thing.SetActive(true);
        // Seven frames make 0.4375 seconds, too few for a reading; the eighth completes the half
        // second, and 8 / 0.5 is 16.
        Frames(7, 1 / 16f);
        Assert.Equal("", rate.OutputText);
        Frames(1, 1 / 16f);
        // With the clock stopped, frames must alter neither the rate nor the average.
        Clock.Scale = 0;
        Frames(3);
        Assert.Equal("16.00 fps 16.00 avg fps", rate.OutputText);
        Clock.Scale = 1;
        Frames(16, 1 / 32f);
        // The average takes the rates frame by frame: (8 * 16 + 16 * 32) / 24 = 26.67. Frames
        // divided by time would give 24.
        Assert.Equal("32.00 fps 26.67 avg fps", thing.GetComponentInChildren<TextGraphic>()!.Text);
    }

    [Fact]
    public void Only_developers_get_the_switch_for_debug_buttons()
    {
        Make<DisplayDebugButtons>("Player's");
        Frames(1);
        Assert.Empty(Scenes.FindComponents<Button>());

        // The flag is set before the second object is made. The first one still exists but gets no
        // button afterwards, or Assert.Single would find two.
        BuildInfo.IsDevelopmentBuild = true;
        var buttons = Make<DisplayDebugButtons>("Developer's");
        Frames(1);
        var place = (RectTransform)Assert.Single(Scenes.FindComponents<Button>()).Transform;
        Assert.Equal((new Vector2(0.75f, 0.9f), new Vector2(1, 1)), (place.AnchorMin, place.AnchorMax));
        Assert.Equal("Debug Buttons: ON", buttons.GetComponentInChildren<TextGraphic>()!.Text);
    }
}
