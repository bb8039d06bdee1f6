using System.Linq;
using Roded.Debugging;
using Roded.Workshop;

namespace Roded.Tests.Workshop;

public class ConsoleTests : RodedTest
{
    private readonly EngineConsoleTab _tab = new();
    private readonly ContentParent _window = new();

    private EngineConsoleTabLayout Layout => (EngineConsoleTabLayout)_tab.Content;

    [Fact]
    public void It_counts_what_repeats_and_keeps_the_newest_lines()
    {
        _tab.LoadElements(_window);
        Say("duck 0", "duck 0", "cow");
        Assert.Equal([("[Farm] duck 0", 2), ("[Farm] cow", 1)], EngineConsoleTab.ConsoleEvents.Select(static line => (line.Message, line.Count)));
        Say([.. Enumerable.Range(0, 250).Select(static i => $"hen {i}")]);
        Assert.Equal((200, "[Farm] hen 249"), (EngineConsoleTab.ConsoleEvents.Count, EngineConsoleTab.ConsoleEvents.Last().Message));
    }

    [Theory]
    [InlineData("50", 50)]
    [InlineData("0", 0)]
    [InlineData("abc", 100)]
    public void Its_length_can_be_typed(string text, int left)
    {
        _tab.LoadElements(_window);
        Say([.. Enumerable.Range(0, 100).Select(static i => $"hen {i}")]);
        Layout.EditLimit(text);
        Assert.Equal(left, EngineConsoleTab.ConsoleEvents.Count);
    }

    [Fact]
    public void Faults_are_coloured_and_show_their_traces_when_asked()
    {
        _tab.LoadElements(_window);
        Devorni.LogWarning("Farm", "No eggs");
        Devorni.LogError("Farm", "Fox\nat Henhouse");
        EngineConsoleTab.Take();
        string[] plain = ["<color=yellow>[Farm] No eggs</color>", "<color=red>[Farm] Fox</color>"];
        Assert.Equal(plain, Messages());
        Layout.ToggleStackTraces();
        Assert.Equal(plain[1] + "\nat Henhouse", Messages()[1]);
        Layout.ToggleStackTraces();
        Assert.Equal(plain, Messages());

        static string[] Messages() => [.. EngineConsoleTab.ConsoleEvents.Select(static line => line.Message)];
    }

    private static void Say(params string[] lines)
    {
        foreach (var line in lines)
        {
            Devorni.Log("Farm", line);
        }
        EngineConsoleTab.Take();
    }
}
