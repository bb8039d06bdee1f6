using System.Linq;
using System.Threading;
using Engine.Frame;
using Engine.Objects;

namespace Engine.Tests.Frame;

public class FrameWatchTests : EngineTest
{
    [Fact]
    public void It_names_what_takes_longest_and_what_is_at_work()
    {
        Make<Worker>("Quick");
        var slow = Make<Worker>("Slow");
        // A busy machine may hold up the quick one for a while, too.
        slow.Milliseconds = 200;
        Frames(1);
        FrameWatch.IsMeasuring = true;
        Frames(4);
        var dearest = FrameWatch.Components(most: 1).Single();
        Assert.Equal("Worker of Slow", dearest.Name);
        Assert.InRange(dearest.Milliseconds, 190, 5000);
        Assert.EndsWith("Worker of Slow", slow.Seen);
        Assert.Equal("", FrameWatch.Describe());
        FrameWatch.IsMeasuring = false;
        Assert.Empty(FrameWatch.Steps());
    }

    public sealed class Worker : SceneComponent
    {
        public int Milliseconds { get; set; }

        public string Seen { get; private set; } = "";

        protected internal override void OnFrame()
        {
            // Sleeping for no time at all still lets others go first.
            if (Milliseconds > 0)
            {
                Thread.Sleep(Milliseconds);
            }
            Seen = FrameWatch.Describe();
        }
    }
}
