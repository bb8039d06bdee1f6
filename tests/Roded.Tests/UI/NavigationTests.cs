using Engine.Numbers;
using Engine.Screen.Controls;
using Roded.UI;
using Roded.UI.Navigation;

namespace Roded.Tests.UI;

public sealed class NavigationTests : KitTest
{
    [Fact]
    public void Keys_lead_to_the_nearest_control_in_their_direction()
    {
        var group = Put<NavigationGroup>("Group", Canvas.Transform, 600, 400);
        Selectable At(string name, float x, float y) => Put<ZUIButton>(name, group.Transform, 80, 40, x, y);
        var (left, middle, right) = (At("A", -100, 0), At("B", 0, 0), At("C", 100, 0));
        var above = At("Above", 10, 100);
        // More than 45 degrees off the edge's corner.
        var aside = At("Aside", -160, 60);
        var deaf = At("Deaf", 0, -60);
        deaf.Navigation = deaf.Navigation with { Mode = NavigationMode.None };
        var hidden = At("Hidden", 0, 50);
        hidden.SceneObject.SetActive(false);
        group.UpdateNavigationLinks();

        Assert.Equal((middle, null), (left.Navigation.Right, left.Navigation.Left));
        Assert.Equal((middle, above, null), (right.Navigation.Left, middle.Navigation.Up, middle.Navigation.Down));
        Assert.NotEqual(aside, middle.Navigation.Up);
        Assert.Equal(NavigationMode.None, deaf.Navigation.Mode);
        Assert.Equal(middle, hidden.Navigation.Down);
        Assert.Equal(hidden.FindNearestSelectable([left, above, middle, right]), middle);
    }

    [Theory]
    [InlineData(1, 0, 90)]
    [InlineData(-1, 0, -90)]
    [InlineData(0, 1, 0)]
    [InlineData(0, 0, 0)]
    public void Clockwise_angles_are_positive(float x, float y, float angle)
        => Assert.Equal(angle, SelectableExtensions.GetSignedAngle(new Vector3(0, 1, 0), new Vector3(x, y, 5)), 0.001f);
}
