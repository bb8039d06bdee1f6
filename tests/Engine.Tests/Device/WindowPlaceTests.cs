using Engine.Device;

namespace Engine.Tests.Device;

public class WindowPlaceTests : EngineTest
{
    [Theory]
    // Where it was; a smaller screen; a second screen that is gone.
    [InlineData(200, 100, 900, 600, 200, 100, 900, 600)]
    [InlineData(0, 0, 3000, 1400, 0, 0, 1600, 900)]
    [InlineData(-1700, 300, 900, 600, 0, 300, 900, 600)]
    [InlineData(1500, 800, 900, 600, 700, 300, 900, 600)]
    public void All_of_the_window_can_be_reached_again(int x, int y, int width, int height, int newX, int newY, int newWidth, int newHeight)
    {
        new WindowPlace(x, y, width, height, true, false).Save();
        Assert.Equal(new WindowPlace(newX, newY, newWidth, newHeight, true, false), WindowPlace.Load()!.Value.MovedOnto(0, 0, 1600, 900));
    }

    [Theory]
    [InlineData("")]
    [InlineData("1 2 3")]
    [InlineData("1 2 0 0 0 0")]
    [InlineData("a b c d e f")]
    public void What_makes_no_sense_is_no_place(string text)
    {
        Preferences.SetText("Window", text);
        Assert.Null(WindowPlace.Load());
    }
}
