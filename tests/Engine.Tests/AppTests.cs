/*
 * Runs the app's own loop with a Witness component that turns its hooks into lines of text, then
 * compares the whole list, so that both which hooks come and their order are fixed. One test ends
 * the loop from inside a frame, the other from a timer while the app is minimized.
 */
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine.Objects;

namespace Engine.Tests;

public class AppTests : EngineTest
{
    private readonly List<string> _calls = [];

    [Fact]
    public void Runs_in_real_time_until_something_ends_it_and_then_leaves_in_order()
    {
        Make<Witness>().Tell = call =>
        {
            _calls.Add(call);
            if (call == "frame 3")
            {
                App.SendToBackground();
            }
        };
        // Expected twice in the list: once after the pause, and once more after the objects are
        // destroyed.
        App.WriteLast(() => _calls.Add("last write"));
        App.Run();
        Assert.Equal(["frame 1", "frame 2", "frame 3", "focus False", "pause True", "last write", "quit", "destroyed", "last write"], _calls);
        Assert.False(App.IsRunning);
    }

    [Fact]
    public async Task Stands_still_while_minimized_and_can_be_closed_then()
    {
        Make<Witness>().Tell = _calls.Add;
        App.SetMinimized(true);
        // Run keeps its thread until something quits, so the quit comes from a timer; the list has
        // no frame line for the 300 ms before it.
        _ = Task.Delay(300).ContinueWith(_ => App.Quit(), TaskScheduler.Default);
        await Task.Run(App.Run);
        Assert.Equal(["pause True", "focus False", "quit", "destroyed"], _calls);
    }

    private sealed class Witness : SceneComponent
    {
        private int _frames;

        public System.Action<string> Tell { get; set; } = _ => { };

        protected internal override void OnFrame() => Tell($"frame {++_frames}");
        protected internal override void OnAppFocusChanged(bool hasFocus) => Tell($"focus {hasFocus}");
        protected internal override void OnAppPauseChanged(bool isPaused) => Tell($"pause {isPaused}");
        protected internal override void OnAppQuitting() => Tell("quit");
        protected internal override void OnDestroyed() => Tell("destroyed");
    }
}
