using Engine.Content;

namespace Engine.Tests.Content;

public class RecentTests
{
    [Fact]
    public void What_nobody_asks_for_any_more_goes_and_the_rest_stays()
    {
        var recent = new Recent<string>(10);
        recent.Add("Lamp", "lit");
        recent.Add("Boat", "afloat");
        for (var i = 0; i < 100; i++)
        {
            recent.Add($"{i}", "new");
            Assert.Equal("lit", recent.Find("Lamp"));
        }
        Assert.Null(recent.Find("Boat"));
        Assert.Null(recent.Find("50"));
        Assert.NotNull(recent.Find("99"));
    }
}
