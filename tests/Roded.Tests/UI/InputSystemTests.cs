using System.Linq;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI;

namespace Roded.Tests.UI;

public class InputSystemTests : RodedTest
{
    // The last one to be active, and which are enabled.
    private string State => $"{InputSystemHandler.CurrentSystemId}: {string.Join(' ', Scenes.Active.Roots.SelectMany(static root => root.GetComponents<EventSystem>()).Where(static system => system.ComponentEnabled).Select(static system => system.SceneObject.Name))}";

    [Fact]
    public void One_system_works_and_the_one_before_takes_over_again()
    {
        var home = Add("Home", registers: false);
        InputSystemHandler.RegisterDefaultSystem(home);
        Assert.Equal("Home: Home", State);

        var page = Add("Page");
        Assert.Equal("Page: Page", State);
        var quiet = Add("Quiet", isActive: false);
        Assert.Equal("Page: Page", State);
        InputSystemHandler.ActivateSystem("Quiet");
        InputSystemHandler.ActivateSystem("Quiet");
        Assert.Equal("Quiet: Quiet", State);

        // One that is gone in the meantime is passed over.
        DestroyNow(page.SceneObject);
        Assert.Equal("Quiet: Quiet", State);
        InputSystemHandler.DeactivateCurrentSystem();
        Assert.Equal("Home: Home", State);
        InputSystemHandler.DeactivateCurrentSystem();
        Assert.Equal("Home: Home", State);

        InputSystemHandler.ActivateSystem("Quiet");
        DestroyNow(quiet.SceneObject);
        Assert.Equal("Home: Home", State);

        // Nor does one come back that is just going, because it was asked for twice.
        var (below, between) = (Add("Below"), Add("Between"));
        InputSystemHandler.ActivateSystem("Below");
        DestroyNow(between.SceneObject);
        DestroyNow(below.SceneObject);
        Assert.Equal("Home: Home", State);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_name_belongs_to_the_first_who_takes_it()
    {
        Add("Page");
        var second = Add("Page");
        Assert.Equal("Attempting to register the existing ID, Page, or the existing systemcontroller is already registered.", Assert.Single(Complaints));
        DestroyNow(second.SceneObject);
        Assert.Equal("Page", InputSystemHandler.CurrentSystemId);
    }

    [Theory]
    [InlineData(5, 0)]
    [InlineData(540, 36)]
    public void The_drag_threshold_is_a_way_on_the_screen(float orthographicSize, int pixels)
    {
        // 720 pixels high, 96 an inch.
        Assert.Equal(pixels, ZUIEventSystem.InchesToPixels(orthographicSize, 0.5f));
    }

    private static ZUIEventSystemController Add(string name, bool registers = true, bool isActive = true)
    {
        var thing = new SceneObject(name, active: false);
        var controller = thing.AddComponent<ZUIEventSystemController>();
        KitTest.Fill(controller, "_eventSystem", thing.AddComponent<ZUIEventSystem>());
        KitTest.Fill(controller, "_registerOnCreate", registers);
        KitTest.Fill(controller, "_activeOnRegistered", isActive);
        thing.SetActive(true);
        return controller;
    }
}
