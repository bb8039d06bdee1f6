using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.UI.Components;
using ZARQ.Services;
using ZARQ.UI;
using static ZARQ.UI.EliteUIPanel.ePanelStatus;

namespace ZARQ.Tests.UI;

/// <summary>A bell that hangs above the picture until it is called, and a drum that must be fetched first.</summary>
public sealed class UIHandlerTests : GameTest
{
    private readonly List<EliteUIPanel.ePanelStatus> _told = [];
    private readonly UIService _service;

    public UIHandlerTests()
    {
        Write("Bell.template.json", """
            {
              "rect": {},
              "components": [{ "type": "UIHandler", "m_UIHandlerType": "CANCEL", "m_UIPanel": "Panel", "m_UIButton": "Panel/Button", "m_AutoHideTime": 3 }],
              "children": [{
                "name": "Panel", "rect": {}, "at": [0, 80, 0],
                "components": [{ "type": "EliteUIPanel", "m_HiddenAtStart": true, "m_HiddenPositionDiff": [0, 80, 0], "m_AnimationDuration": 0.5 }],
                "children": [{ "name": "Button", "rect": {}, "components": ["UIButton"] }]
              }]
            }
            """);
        Write("Town.template.json", """
            {
              "components": [{ "type": "ZARQ.Services.UIService", "m_UIHandlers": ["Bell", "Drum"], "m_DefaultUIHandlers": ["Bell"] }],
              "children": [
                { "use": "Bell", "name": "Bell" },
                { "name": "Drum", "components": [{ "type": "LoadableUIHandler", "m_UIHandlerType": "TAP", "AssetReference": { "Key": "Bell" }, "m_LoadedPrefabAnchor": "Drum" }] }
              ]
            }
            """);
        _service = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Town")).GetComponent<UIService>();
        _service.Initialize();
    }

    private UIHandler Bell => _service.GetUIHandler(eUIHandlerType.CANCEL);

    private LoadableUIHandler Drum => (LoadableUIHandler)_service.GetUIHandler(eUIHandlerType.TAP);

    private Vector3 Place => Bell.Transform.Find("Panel").LocalPosition;

    [Fact]
    public void It_slides_in_and_out_and_turns_round_on_the_way()
    {
        Assert.Equal((HIDDEN, new Vector3(0, 80, 0)), (Bell.Status, Place));
        Bell.StatusChangeAction += _told.Add;
        Bell.Show(true);
        Assert.Equal([SHOWING, SHOWN], _told);
        Assert.Equal(Vector3.Zero, Place);
        Assert.True(Bell.UIButton.IsEnabled);

        Bell.Hide();
        Frames(15);
        Assert.InRange(Place.Y, 30, 50);
        Assert.False(Bell.UIButton.IsEnabled);
        Bell.Show(false);
        Frames(40);
        Assert.Equal((SHOWN, Vector3.Zero), (Bell.Status, Place));
    }

    [Fact]
    public void What_keeps_it_to_the_edge_of_the_screen_reckons_from_where_it_is()
    {
        Write("Drawer.template.json", """{ "at": [0, 5, 0], "components": ["RepositionToResizeCam", { "type": "EliteUIPanel", "m_HiddenPositionDiff": [0, -40, 0], "m_AnimationDuration": 0.5 }] }""");
        var drawer = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Drawer"));
        var edge = drawer.GetComponent<RepositionToResizeCam>();
        drawer.GetComponent<EliteUIPanel>().Hide(false, false);
        Frames(15);
        Assert.InRange(edge.StartPosition.Y, -25, -5);
        drawer.GetComponent<EliteUIPanel>().CompleteAnimation(false);
        Assert.Equal(new Vector3(0, -35, 0), edge.StartPosition);
    }

    [Fact]
    public void It_goes_by_itself_unless_it_is_asked_again_and_stays_as_it_is_when_it_is_locked()
    {
        void Wait(float seconds)
        {
            _service.UpdateService(seconds);
            Frames(40);
        }

        Bell.Show(true);
        Wait(2);
        Bell.Show(false);
        Wait(2);
        Assert.Equal(SHOWN, Bell.Status);
        Wait(1.1f);
        Assert.Equal(HIDDEN, Bell.Status);
        Bell.Lock();
        Bell.Show(true);
        Assert.Equal(HIDDEN, Bell.Status);
    }

    [Fact]
    public void A_ride_that_goes_with_its_place_leaves_the_usual_display_behind()
    {
        _service.ShowDefaults(true);
        var ride = new SceneObject("Ride");
        _service.ClearFor(ride);
        // As rides do for their own buttons.
        _service.HideAll(false);
        Frames(40);
        Assert.False(Bell.IsShowing);
        Destroy(ride);
        Frames(1);
        _service.UpdateService(0.1f);
        Assert.True(Bell.IsShowing);
    }

    [Fact]
    public void The_usual_display_is_what_is_listed_and_changes_until_it_is_reset()
    {
        var shown = 0;
        _service.OnShowDefaults += () => shown++;
        _service.ShowDefaults(true);
        Assert.True(_service.IsDefaultUIShowing && Bell.IsShowing);
        _service.RemoveUIHandlerFromDefaultList(Bell);
        _service.ShowDefaults(true);
        Assert.Equal((HIDDEN, 2), (Bell.Status, shown));
        _service.ResetRuntimeDefaultHandlers();
        _service.ShowDefaults(true);
        Assert.True(Bell.IsShowing);
        Assert.Null(_service.GetUIHandler(eUIHandlerType.COUNTDOWN));
    }

    [Fact]
    public void What_somebody_keeps_away_comes_when_nobody_does_any_more()
    {
        string[] bell = [Bell.UIHandlerType];
        _service.ShowDefaults(true);
        _service.KeptAway.Take("gift", bell);
        _service.KeptAway.Take("ride", bell);
        _service.ShowDefaults(true);
        _service.KeptAway.GiveBack("gift");
        Assert.False(Bell.IsShowing);
        _service.KeptAway.GiveBack("ride");
        Assert.True(Bell.IsShowing);

        // A job has taken the whole display away since.
        _service.KeptAway.Take("gift", bell);
        _service.HideAll(true);
        _service.KeptAway.GiveBack("gift");
        Assert.False(Bell.IsShowing);
    }

    [Fact]
    public void What_is_fetched_hears_what_was_asked_meanwhile_and_is_gone_when_it_is_let_go()
    {
        Drum.OptionalParameters = new() { ["Colour"] = "red" };
        var calls = new List<string>();
        Drum.LoadPrefab(_ => calls.Add("first"));
        Drum.LoadPrefab(real => calls.Add($"second {real.OptionalParameters["Colour"]} {real.Status}"));
        Drum.Show(true);
        Assert.Equal(NONE, Drum.Status);
        Frames(30);
        Assert.Equal(["second red HIDDEN"], calls);
        var drum = _service.GetComponentsInChildren<LoadableUIHandler>().Single();
        Assert.Equal(SHOWN, drum.Status);

        drum.LoadPrefab(_ => calls.Add("at once"));
        Assert.Equal(2, calls.Count);
        drum.ReleasePrefab();
        Frames(2);
        Assert.Equal((NONE, 0), (drum.Status, drum.Transform.ChildCount));

        // Let go before it has come.
        drum.LoadPrefab(_ => calls.Add("too late"));
        drum.ReleasePrefab();
        Frames(30);
        Assert.Equal((2, 0), (calls.Count, drum.Transform.ChildCount));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_finger_that_fires_a_button_is_told_once()
    {
        var fired = 0;
        Bell.Show(true);
        Bell.UIButtonFired += _ => fired++;
        var states = new List<object>();
        Bell.UIButton.ButtonFiredResponse += () => states.Add("fired");
        Assert.True(Bell.UIButton.OnButtonDown());
        Bell.UIButton.OnButtonFire();
        Assert.Equal((1, 1), (fired, states.Count));
        Bell.Hide(true);
        Assert.False(Bell.UIButton.OnButtonDown());
    }
}
