using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace Play;

/// <summary>A player who can only tap gets out of everything in the town.</summary>
[Collection(Collection)]
public sealed class WayOutTests : TownInside
{
    [Fact]
    public void A_thing_that_keeps_the_player_for_nothing_lets_go_by_itself()
    {
        Start();
        var navigation = Locator.Get<TouchNavigationService>();
        var snail = Scenes.FindObject("GardenSnail")!.GetComponent<WorldObject>()!;
        var display = Locator.Get<UIService>();
        navigation.NavigationOff.Take(snail);
        display.ClearFor(snail);
        // A pup that only looks on isn't disturbed.
        Run(50);
        Assert.True(navigation.NavigationOff.IsHeld);
        for (var i = 0; i < 25 && navigation.NavigationOff.IsHeld; i++)
        {
            Input.AddFinger(0, TouchPhase.Began, new Vector2(640, 60));
            Run(0.1f);
            Input.AddFinger(0, TouchPhase.Ended, new Vector2(640, 60));
            Run(2);
        }
        Assert.False(navigation.NavigationOff.IsHeld);
        Assert.True(display.IsDefaultUIShowing);

        // If something has hidden the display and forgotten to restore it, a free pup gets it back.
        display.HideAll(snap: true);
        Assert.False(display.IsDefaultUIShowing);
        Run(4);
        Assert.True(display.IsDefaultUIShowing);
    }
}
