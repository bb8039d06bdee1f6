using Engine.Drawing;
using Engine.Numbers;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Tests.Services;

public sealed class DestinationFinderTests : GameTest
{
    [Theory]
    [InlineData(5, true)]
    [InlineData(0, false)]
    public void A_finger_on_the_sea_means_a_place_there_once_the_camera_has_come(float height, bool isPlace)
    {
        var ray = new Ray(new Vector3(0, height, 0), new Vector3(0, -0.2f, 1).Normalized);
        var place = new DestinationFinder(Make<Camera>("Eye")).Find(ray, new Vector2(640, 360), Make<Character>("Pup"), isNew: true);
        Assert.Equal(isPlace, place is not null);
    }
}
