/*
 * Tries out interface controls without the game's own scenes. A test writes a small JSON template
 * with the control and the parts its fields name, and Load or Begin makes a scene object of it.
 * The control is then driven as a player or the game would drive it, by firing buttons, sending
 * commands or scores and letting frames pass. What it reports through its events is gathered in
 * _told and compared, along with its visible state.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Hints;
using ZARQ.Services;
using ZARQ.UI;
using static ZARQ.UI.EliteUIPanel.ePanelStatus;

namespace ZARQ.Tests.UI;

/// <summary>Controls that lie over an activity, each with just the parts it needs.</summary>
public sealed class ActivityControlTests : GameTest
{
    /// <summary>
    /// Put into the templates as one more component, so that "m_UIPanel": "." finds it on the same
    /// object. It starts hidden, which is why the tests call Show before they tap.
    /// </summary>
    private const string Panel = """{ "type": "EliteUIPanel", "m_HiddenAtStart": true, "m_AnimationDuration": 0.2 }""";

    /// <summary>
    /// Events in the order they came. xUnit makes a new instance of the class for each test, so it
    /// starts empty.
    /// </summary>
    private readonly List<string> _told = [];

    /// <summary>
    /// Writes to the one name "Control", so a test that needs a second template writes that under a
    /// name of its own, as with Meter, Dot and Films.
    /// </summary>
    private SceneObject Load(string template)
    {
        Write("Control.template.json", template);
        return Instantiate(Resources.Load<SceneObject>("Control"));
    }

    /// <summary>
    /// The control must sit on the template's root, since only there is it looked for. It gets a
    /// bare UIService; a test that needs handlers to find each other builds a whole screen instead.
    /// </summary>
    private T Begin<T>(string template) where T : UIHandler
    {
        var handler = Load(template).GetComponent<T>();
        handler.Initialize(Make<UIService>("Screen"));
        return handler;
    }

    [Fact]
    public void A_first_tap_brings_the_skip_button_and_only_a_second_one_counts()
    {
        var skip = Begin<TapTwiceButtonUIHandler>($$"""
            {
              "components": [{ "type": "TapTwiceButtonUIHandler", "m_UIPanel": ".", "m_UIButton": "Area", "m_ButtonShowTimeline": ".", "m_ScreenButtonCollider": "Area", "m_ActualSizeButton": "Button" }, {{Panel}}, { "type": "TimelinePlayer", "Asset": { "Duration": 0.1 } }],
              "children": [{ "name": "Area", "components": ["UIButton", "BoxCollider"] }, { "name": "Button", "components": ["UIButton"] }]
            }
            """);
        var (area, button) = (skip.UIButton, skip.Transform.Find("Button").GetComponent<Roded.UI.Components.UIButton>());
        skip.UIButtonFired += _ => _told.Add("skipped");
        skip.Show(true);
        // No frames pass between the taps, so the second one has to count even while the show
        // timeline is still at its start.
        area.OnButtonFire();
        Assert.Empty(_told);
        area.OnButtonFire();
        Assert.Single(_told);

        // From here on only the button itself skips, and the area around it just brings it or
        // sends it away.
        skip.ToggleButtonType(true);
        // A second tap beside the button only sends it away again.
        area.OnButtonFire();
        area.OnButtonFire();
        // The button has been sent away by now, so firing it must add nothing: the count stays at
        // one. After the next tap on the area it is back, and counts.
        button.OnButtonFire();
        Assert.Single(_told);
        area.OnButtonFire();
        button.OnButtonFire();
        Assert.Equal(2, _told.Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Left_and_right_are_told_apart_and_rest_while_they_are_hidden()
    {
        var arrows = Begin<LeftRightUIHandler>($$"""
            {
              "components": [{ "type": "LeftRightUIHandler", "m_UIPanel": ".", "m_LeftUIButton": "Left", "m_RightUIButton": "Right" }, {{Panel}}],
              "children": [{ "name": "Left", "components": ["UIButton"] }, { "name": "Right", "components": ["UIButton"] }]
            }
            """);
        var (left, right) = (arrows.Transform.Find("Left").GetComponent<Roded.UI.Components.UIButton>(), arrows.Transform.Find("Right").GetComponent<Roded.UI.Components.UIButton>());
        // The other arrow's state is read while the event is being told: it must be off at that
        // moment, so that both can't be fired together, and on again afterwards.
        arrows.OnLeftUIButtonFired += () => _told.Add($"left {right.IsEnabled}");
        arrows.OnRightUIButtonFired += () => _told.Add($"right {left.IsEnabled}");
        arrows.Show(true);
        right.OnButtonFire();
        left.OnButtonFire();
        Assert.Equal(["right False", "left False"], _told);
        Assert.True(left.IsEnabled && right.IsEnabled);
        arrows.Hide(true);
        Assert.False(left.IsEnabled || right.IsEnabled);
    }

    [Fact]
    public void A_meter_fills_with_taps_and_drains_with_time()
    {
        Locator.Set(new ZARQ.Services.Core.TimerService());
        var meter = Begin<TapMeterUIHandler>($$"""
            { "components": [{ "type": "TapMeterUIHandler", "m_UIPanel": ".", "m_TapMeterButton": ".", "m_Collider": "." }, {{Panel}}, "UIButton", "BoxCollider"] }
            """);
        var button = meter.GetComponent<Roded.UI.Components.UIButton>();
        meter.OnTap += () => _told.Add("tap");
        meter.Show(true);
        for (var i = 0; i < 3; i++)
        {
            button.OnButtonFire();
        }
        // A tap adds a quarter, so three make 0.75. A second then takes a quarter away: 0.5, then
        // 0.25.
        Assert.Equal((0.75f, 3), (meter.Ratio, _told.Count));
        meter.UpdateHandler(1);
        Assert.Equal(0.5f, meter.Ratio, 0.001f);
        meter.UpdateHandler(1);
        Assert.Equal(0.25f, meter.Ratio, 0.001f);
        for (var i = 0; i < 6; i++)
        {
            button.OnButtonFire();
        }
        // Six more taps would come to 1.75; the meter stops at 1.
        Assert.Equal(1, meter.Ratio);

        // Who taps once a second is there soon, and who only taps every other second gets there as well.
        foreach (var (pause, taps) in new[] { (1, 8), (2, 20) })
        {
            meter.Show(true);
            for (var i = 0; i < taps; i++)
            {
                button.OnButtonFire();
                meter.UpdateHandler(pause);
            }
            // Read after the last pause, so this is the meter at its lowest between two taps.
            Assert.InRange(meter.Ratio, 0.75f, 1);
        }
    }

    [Fact]
    public void A_banner_that_is_hidden_on_its_way_in_goes_out_all_the_same()
    {
        var banner = Begin<TextUIHandler>("""
            {
              "components": [{ "type": "TextUIHandler", "m_ShowTimeline": "In", "m_HideTimeline": "Out", "m_LocalizedText": "Text" }],
              "children": [
                { "name": "In", "components": [{ "type": "TimelinePlayer", "Asset": { "Duration": 0.5 } }] }, { "name": "Out", "components": [{ "type": "TimelinePlayer", "Asset": { "Duration": 0.2 } }] },
                { "name": "Text", "rect": {}, "components": ["ZUIText"] }
              ]
            }
            """);
        banner.StatusChangeAction += status => _told.Add(status.ToString());
        banner.Show(false);
        // At 60 frames a second this is a sixth of a second, well within the half second of the
        // way in. The 20 frames that follow outlast the 0.2 seconds of the way out.
        Frames(10);
        banner.Hide(false);
        Frames(20);
        Assert.Equal(HIDDEN, banner.Status);
        banner.Show(false);
        Frames(40);
        Assert.Equal(SHOWN, banner.Status);
        // Only two changes follow it, those of the second showing, so the first round did end in
        // HIDDEN and told of it.
        Assert.Equal("HIDDEN", _told[^3]);
    }

    [Theory]
    [InlineData(-0.5f, 65, 0)]
    [InlineData(0.5f, 0, 2)]
    [InlineData(2, -65, 4)]
    public void A_gauge_turns_its_arrow_and_lights_up_to_it(float ratio, float turn, int lights)
    {
        var gauge = Load("""
            {
              "components": [{ "type": "ArrowGlowRatioUtility", "m_ArrowAnchor": "Arrow", "m_RatioToGlows": ["A", "B", "C", "D"] }],
              "children": [{ "name": "Arrow" }, { "name": "A" }, { "name": "B" }, { "name": "C" }, { "name": "D" }]
            }
            """).GetComponent<ArrowGlowRatioUtility>();
        // The arrow goes from 65 degrees at 0 to -65 at 1, and ratios outside that range are held
        // to its ends: -0.5 gives 65 and no lights, 2 gives -65 and all four.
        gauge.SetRatio(ratio);
        // An angle may come back as 295 instead of -65; DeltaAngle brings both to the same value.
        Assert.Equal(turn, Engine.Numbers.Maths.DeltaAngle(0, gauge.Transform.Find("Arrow").LocalEuler.Z), 0.01f);
        var lit = 0;
        foreach (var name in new[] { "A", "B", "C", "D" })
        {
            lit += gauge.Transform.Find(name).SceneObject.ActiveSelf ? 1 : 0;
        }
        Assert.Equal(lights, lit);
    }

    [Fact]
    public void A_hint_grows_breathes_and_goes_at_once_when_it_must()
    {
        var hint = Load("""{ "components": [{ "type": "HintScale", "m_ScaleTransform": "Star", "m_MinScale": [0.8, 0.8, 0.8], "m_ScaleDuration": 0.2 }], "children": [{ "name": "Star" }] }""").GetComponent<HintScale>();
        var star = hint.Transform.Find("Star");
        hint.Initialize();
        hint.OnStatusChangedAction += status => _told.Add(status.ToString());
        hint.Show();
        // A second call must not start the showing again, which the single SHOWING at the end
        // confirms.
        hint.Show();
        Step(20);
        Assert.Equal(SHOWN, hint.CurrentStatus);
        Step(10);
        // The upper limit lies below full size, so this fails if the star stands still after
        // growing; the lower one leaves a little room under m_MinScale.
        Assert.InRange(star.LocalScale.X, 0.79f, 0.99f);
        hint.Hide(false);
        // Cuts short the slow way out that has just begun: without another step the star is at
        // size 0 and switched off.
        hint.Hide(true);
        Assert.Equal((HIDDEN, 0, false), (hint.CurrentStatus, star.LocalScale.X, star.SceneObject.ActiveSelf));
        Assert.Equal("SHOWING SHOWN HIDING", string.Join(' ', _told[..3]));
    }

    [Fact]
    public void What_hops_to_be_seen_keeps_its_size()
    {
        var hopping = Load("""{ "components": [{ "type": "BounceFXTweener", "m_ToBounce": ["Gift", "Away"] }], "children": [{ "name": "Gift", "size": 2 }, { "name": "Away", "active": false }] }""");
        var gift = hopping.Transform.Find("Gift");
        // Both start at the gift's own size of 2, so the limits below are shares of that: down to
        // about 0.8 of it and up to about 1.1.
        var (least, most) = (2f, 2f);
        for (var i = 0; i < 400; i++)
        {
            Step(1);
            (least, most) = (System.MathF.Min(least, gift.LocalScale.X), System.MathF.Max(most, gift.LocalScale.X));
        }
        Assert.InRange(least, 1.55f, 1.7f);
        Assert.InRange(most, 2.1f, 2.3f);
        // The scale is away from 2 during a hop, so the 400 steps have to end in a rest between
        // two. Another count may stop in the middle of one.
        Assert.Equal(2, gift.LocalScale.X, 0.001f);
    }

    // The town moves the game's own tweens.
    private static void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Frames(1);
            Engine.Motion.Tweens.StepGameClock(1 / 60f);
        }
    }

    [Fact]
    public void Stars_stand_on_their_bar_where_their_scores_are_and_light_up_there()
    {
        static string Star(string name) => $$"""{ "name": "{{name}}", "components": ["RodedSprite", { "type": "MeterStar", "m_Star": "{{name}}" }] }""";
        var meter = Begin<HighscoreCounterUIHandler>($$"""
            {
              "components": [{
                "type": "HighscoreCounterUIHandler", "m_UIPanel": ".", "m_ProgressMask": "Empty", "m_TreatTargetAnchor": "Start", "m_TreatHitParticles": "Start", "m_Stars": ["First", "Second", "Third"], "m_MeterStartAnchor": "Start", "m_MeterEndAnchor": "End"
              }, {{Panel}}],
              "children": [
                { "name": "Empty" }, { "name": "Start", "components": ["ParticleEmitter"] }, { "name": "End", "at": [40, 0, 0] },
                {{Star("First")}}, {{Star("Second")}}, {{Star("Third")}}
              ]
            }
            """);
        meter.ProcessCommand(eUICommand.HIGHSCORE_SET_STARS_METER_VALUES, "10,20,40");
        // The bar runs from 0 to 40 and the last star needs 40 points, so a star's place on it is
        // the same number as its score.
        Assert.Equal([10, 20, 40], new[] { "First", "Second", "Third" }.Select(star => meter.Transform.Find(star).Position.X));
        meter.OnScoreIncrease(25);
        // 25 points pass the stars at 10 and 20. The ratio counts stars, two of three, while the
        // mask over the empty part follows the points: 1 - 25/40 = 0.375.
        Assert.Equal((2, 2 / 3f, 1 - 25 / 40f), (meter.StarsReached, meter.CurrentScoreRatio, meter.Transform.Find("Empty").LocalScale.X));
        meter.OnScoreIncrease(100);
        // The score is held at what the last star needs.
        Assert.Equal((3, 40), (meter.StarsReached, meter.CurrentScore));
        meter.SetHighscoreValues(1, 2, 3);
        // New values begin a new count; the old 40 points would have passed all three.
        Assert.Equal(0, meter.StarsReached);
    }

    [Fact]
    public void Treats_fill_their_bar_and_a_full_one_bursts()
    {
        var meter = Begin<MinigameTreatCounterUIHandler>($$"""
            {
              "components": [{ "type": "MinigameTreatCounterUIHandler", "m_UIPanel": ".", "m_ProgressMask": "Empty", "m_TreatTargetAnchor": "Hit", "m_TreatHitParticles": "Hit", "_payoffParticle": "Burst" }, {{Panel}}],
              "children": [
                { "name": "Empty" }, { "name": "Hit", "components": [{ "type": "ParticleEmitter", "PlaysOnEnable": false }] }, { "name": "Burst", "components": [{ "type": "ParticleEmitter", "PlaysOnEnable": false }] }
              ]
            }
            """);
        (float, bool, bool) Look() => (
            meter.Transform.Find("Empty").LocalScale.X, meter.Transform.Find("Hit").GetComponent<ParticleEmitter>().IsEmitting, meter.Transform.Find("Burst").GetComponent<ParticleEmitter>().IsEmitting);
        // Neither emitter plays by itself, so when Look finds one emitting, a score has set it
        // off.
        meter.ProcessCommand(eUICommand.MINIGAME_TREAT_COUNTER_MAX_SCORE, "4");
        Assert.Equal((1, false, false), Look());
        meter.ProcessCommand(eUICommand.MINIGAME_TREAT_COUNTER_ADD_SCORE, "3");
        // Three of four leaves a quarter of the bar covered, and the treat's hit is seen without
        // the burst.
        Assert.Equal((0.25f, true, false), Look());
        meter.AddScore(3);
        Assert.Equal((0, true, true), Look());
        // Only the mask stops at empty: the score goes on past the maximum to 6, and the share to
        // 6 / 4 = 1.5.
        Assert.Equal((6, 1.5f), (meter.CurrentScore, meter.ScoreFillPercentage));
        meter.SetMaxScore(5);
        Assert.Equal((0, 0), (meter.CurrentScore, meter.ScoreFillPercentage));
    }

    [Theory]
    [InlineData(9, "none", null)]
    [InlineData(25, "two", "INTERACTION_HIGH_SCORE_PAYOFF_2STAR")]
    public void The_stars_that_were_reached_are_shown_and_said(int score, string pose, string line)
    {
        // The first state, "waits", is neither of the expected poses, so even a payoff without
        // stars has to fire its trigger, Stars_00, to pass.
        Write("Stars.asset.json", """
            {
              "type": "AnimatorController", "Triggers": ["Stars_00", "Stars_01", "Stars_02", "Stars_03"],
              "Layers": [{ "Name": "Stars", "FromAny": [{ "To": "none", "When": "Stars_00", "Fade": 0 }, { "To": "two", "When": "Stars_02", "Fade": 0 }], "States": [{ "Name": "waits" }, { "Name": "none" }, { "Name": "two" }] }]
            }
            """);
        Write("Audio/VO/INTERACTION_HIGH_SCORE_PAYOFF_2STAR.silence", "1");
        Write("Meter.template.json", """
            {
              "components": [{ "type": "HighscoreCounterUIHandler", "m_UIHandlerType": "HIGHSCORE", "m_ProgressMask": "Empty", "m_TreatTargetAnchor": "Empty", "m_TreatHitParticles": "Empty", "m_Stars": ["A", "B", "C"], "m_MeterStartAnchor": "Empty", "m_MeterEndAnchor": "Empty" }],
              "children": [
                { "name": "Empty", "components": ["ParticleEmitter"] }, { "name": "A", "components": ["RodedSprite", { "type": "MeterStar", "m_Star": "A" }] },
                { "name": "B", "components": ["RodedSprite", { "type": "MeterStar", "m_Star": "B" }] }, { "name": "C", "components": ["RodedSprite", { "type": "MeterStar", "m_Star": "C" }] }
              ]
            }
            """);
        var screen = Load($$"""
            {
              "components": [{ "type": "ZARQ.Services.UIService", "m_UIHandlers": ["Stand", "Payoff"] }],
              "children": [
                { "name": "Stand", "components": [{ "type": "LoadableUIHandler", "m_UIHandlerType": "HIGHSCORE", "AssetReference": { "Key": "Meter" }, "m_LoadedPrefabAnchor": "Stand" }] },
                { "name": "Payoff", "components": [{ "type": "HighscorePayoffUIHandler", "m_UIPanel": "Payoff", "m_PayoffAnimator": "Payoff" }, {{Panel}}, { "type": "Animator", "Controller": "Stars" }] }
              ]
            }
            """).GetComponent<UIService>();
        screen.Initialize();
        Locator.Set(screen);
        ((LoadableUIHandler)screen.GetUIHandler(eUIHandlerType.HIGHSCORE)).LoadPrefab(null);
        // The meter is there only once its prefab has been loaded, so frames have to pass before
        // it is asked for.
        Frames(30);
        // Two handlers go by HIGHSCORE: GetUIHandler gives the one that loads, this the one that
        // was loaded.
        var meter = screen.GetLoadedUIHandler<HighscoreCounterUIHandler>(eUIHandlerType.HIGHSCORE);
        meter.SetHighscoreValues(10, 20, 40);
        meter.OnScoreIncrease(score);
        var payoff = screen.GetUIHandler<HighscorePayoffUIHandler>();
        // Nobody hands the payoff a score. It has to find the meter by itself and take the stars
        // from there: 9 points reach none, 25 reach two.
        payoff.Show(true);
        Frames(2);
        Assert.Equal(pose, payoff.GetComponent<Engine.Motion.Animator>().GetCurrentState().Name);
        // Without stars nothing is said, and null stands for that on both sides.
        Assert.Equal(line, VOController.IsPlaying ? VOController.CurrentVoiceOver : null);
    }

    [Theory]
    [InlineData(1, "First Last", -51)]
    [InlineData(2, "First Last", -51)]
    [InlineData(3, "First Second Last", -102)]
    [InlineData(5, "First Second Second(Clone) Second(Clone) Last", -204)]
    public void A_row_has_a_dot_for_each_point_and_lights_them_from_the_left(int count, string dots, float leftEnd)
    {
        Write("Dot.template.json", """{ "rect": {}, "components": [{ "type": "MinigameDot", "m_FillDotRenderer": "Fill" }], "children": [{ "name": "Fill", "rect": {}, "components": ["Image"] }] }""");
        var row = Begin<MinigameUIHandler>("""
            {
              "rect": {},
              "components": [{
                "type": "MinigameUIHandler", "m_Frame": "Frame", "m_Row": "Row", "m_LeftMoveTransform": "Row/Left", "m_FillTransform": "Row/Added",
                "m_LeftDot": "Row/Left/First", "m_MiddleAttachedToLeftDot": "Row/Left/Second", "m_RightMostTile": "Row/Left/Second", "m_DuplicationTile": "Row/Left/Second", "m_RightDot": "Row/Last"
              }],
              "children": [{ "name": "Frame", "rect": {} }, {
                "name": "Row", "rect": {},
                "children": [{ "name": "Added", "rect": {} }, { "name": "Left", "rect": { "AnchoredPosition": [-102, 0] }, "children": [{ "use": "Dot", "name": "First" }, { "use": "Dot", "name": "Second", "rect": { "AnchoredPosition": [51, 0] } }] }, { "use": "Dot", "name": "Last" }]
              }]
            }
            """);
        // A long row first, so that the real count also has to clear away the copies made for
        // seven.
        row.SetTileCount(7);
        row.SetTileCount(count);
        Frames(1);
        // The dots are 51 apart and the row is centred, so its left end moves out by 51 for each
        // dot after the first: five give -51 * 4 = -204. A count of 1 still makes two dots.
        Assert.Equal(leftEnd, row.Transform.Find("Row/Left").LocalPosition.X, 1e-3f);
        var fulls = 0;
        row.UIButtonFired += _ => fulls++;
        foreach (var dot in dots.Split(' '))
        {
            // Checked before each point, so the row may call itself full only with the last one.
            Assert.Equal(0, fulls);
            row.AddScore();
        }
        Assert.Equal((1, 1f), (fulls, row.ScoreFillPercentage));
        // Dots that are switched off are fetched too and then dropped, such as Second in a row of
        // two. Copies share one name, so the order from left to right comes from X.
        var lit = row.GetComponentsInChildren<MinigameDot>(includeInactive: true).Where(static dot => dot.SceneObject.ActiveInHierarchy).Select(static dot => (dot.SceneObject.Name, dot.Transform.Position.X));
        Assert.Equal(dots.Split(' '), lit.OrderBy(static dot => dot.X).Select(static dot => dot.Name));
    }

    [Fact]
    public void Whoever_films_takes_the_interface_out_of_the_picture_and_brings_it_back()
    {
        Write("Films.template.json", """{ "components": [{ "type": "MarketingModeManager", "m_HideAllUIButton": "." }, "UIButton"] }""");
        const string Meter = """{ "at": [1, 2, 3], "components": [{ "type": "MarketingUIHandler", "m_HideUILocalPositionOffset": [0, 500, 0] }] }""";
        // Stands there before the manager does, whereas the one made below arrives while the
        // interface is already out of the picture. Both have to end up 500 higher, at 2 + 500.
        var before = Load(Meter).Transform;
        var films = Instantiate(Resources.Load<SceneObject>("Films")).GetComponent<Roded.UI.Components.UIButton>();
        films.OnButtonFire();
        var after = Instantiate(Resources.Load<SceneObject>("Control")).Transform;
        Assert.Equal((502, 502), (before.LocalPosition.Y, after.LocalPosition.Y));
        films.OnButtonFire();
        // Each control is back at its own height, with the offset taken off just once, also for
        // the one that was never seen in its place.
        Assert.Equal((2, 2), (before.LocalPosition.Y, after.LocalPosition.Y));
    }
}
