using System;
using System.Linq;
using Engine.Assets;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Letters;
using Roded.Cameras;
using Roded.Localization;
using Roded.Localization.Interop;
using Roded.Services;
using Roded.UI.Scrollers;
using Roded.UI.Utilities;
using ZARQ.Hints;
using ZARQ.UI;
using ZARQ.UI.Texts;
using ZARQ.UI.Widgets;

namespace ZARQ.Tests.UI;

public sealed class WidgetTests : GameTest
{
    [Fact]
    public void A_pulse_comes_back_after_each_interval_and_stops_where_it_began()
    {
        var pulse = Load("""{ "size": 2, "components": [{ "type": "TimedPulseEffect", "_interval": 3, "_duration": 1 }] }""").GetComponent<TimedPulseEffect>();
        var sizes = new float[7];
        pulse.StartTimer();
        for (var i = 0; i < sizes.Length; i++)
        {
            Frames(30);
            sizes[i] = pulse.Transform.LocalScale.X;
        }
        // At half a second it is at its largest, at one it is done; then it rests until three.
        Assert.Equal([2.1f, 1, 1, 1, 1, 1, 2.1f], sizes.Select(static size => MathF.Round(size, 1)));
        pulse.Stop();
        Assert.Equal(2, pulse.Transform.LocalScale.X);
        Frames(300);
        Assert.Equal(2, pulse.Transform.LocalScale.X);
    }

    [Fact]
    public void A_button_gives_way_under_the_finger_and_springs_back()
    {
        var button = Load("""{ "size": 2, "components": ["SpringyButton"] }""").GetComponent<SpringyButton>();
        button.OnPointerDown(null);
        Frames(30);
        Assert.InRange(button.Transform.LocalScale.X, 1.5f, 1.9f);
        button.OnPointerUp(null);
        Frames(60);
        Assert.Equal(2, button.Transform.LocalScale.X);
    }

    [Fact]
    public void A_hand_that_has_shown_where_to_tap_goes_by_itself()
    {
        var hint = Load("""{ "components": [{ "type": "TapHint", "m_Animator": "Hand" }], "children": [{ "name": "Hand", "active": false, "components": ["Animator"] }] }""").GetComponent<TapHint>();
        hint.Play();
        Frames(30);
        Assert.True(hint.IsPlaying);
        Frames(120);
        Assert.False(hint.IsPlaying);
    }

    [Fact]
    public void Texts_that_stand_together_take_the_smallest_size_among_them()
    {
        var all = Load("""
            {
                "components": [{ "type": "BoundedTextNormalizer", "m_BoundedTextsToNormalize": ["A", "B"] }],
                "children": [
                    { "name": "A", "components": [{ "type": "WorldText", "Text": "Long words", "CharacterSize": 3 }, { "type": "BoxCollider", "Size": [2, 9, 1] }, { "type": "BoundedText", "IgnoreTextColor": true }] },
                    {
                        "name": "B", "components": [{ "type": "WorldText", "CharacterSize": 3 }, { "type": "LocalizedTextShadows", "DefaultText": "No", "IgnoreTextColor": true, "m_ShadowTexts": [{ "Label": "B/Shadow", "Offset": [2, -2, 0] }] }],
                        "children": [{ "name": "Shadow", "components": ["WorldText"] }]
                    }
                ]
            }
            """);
        Frames(3);
        var (a, b, shadow) = (TextOf("A"), TextOf("B"), TextOf("B/Shadow"));
        Assert.True(a.CharacterSize < 3);
        Assert.Equal((a.CharacterSize, "No"), (b.CharacterSize, shadow.Text));
        Assert.Equal(2 * a.CharacterSize / 3, shadow.Transform.LocalPosition.X, 0.001f);

        WorldText TextOf(string path) => all.Transform.Find(path).GetComponent<WorldText>();
    }

    [Theory]
    [InlineData("ClampToRange", 1.555f, 0.5f)]
    [InlineData("ClampToRange", 2, null)]
    [InlineData("ClampToRange", 1, null)]
    [InlineData("ClampToMinOnly", 2, 1f)]
    [InlineData("ClampToMinOnly", 1, null)]
    [InlineData("AllAspects", 1, 0f)]
    public void What_changes_with_the_shape_of_the_screen_does_so_in_its_range(string mode, float aspect, float? expected)
        => Assert.Equal(expected, AspectRatioTransform.GetRatio(Enum.Parse<AspectRatioTransform.Transformer.ClampMode>(mode), new Vector2(4, 3), new Vector2(16, 9), aspect));

    [Theory]
    [InlineData(2048, 1536, 3)]
    [InlineData(1920, 1080, 1)]
    public void Each_shape_of_screen_has_a_place_and_things_of_its_own(int width, int height, float expected)
    {
        Window.Resize(width, height);
        var thing = Load("""
            {
                "at": [9, 9, 9],
                "components": [{ "type": "UIScaleToDevice", "_initialPosition": [1, 0, 0], "_screenRatioTransforms": [{ "_screenRatio": "iPad_4_3", "_positionOffset": [2, 0, 0], "_objectsToToggleOff": ["Wide"] }] }],
                "children": [{ "name": "Wide" }]
            }
            """);
        Frames(1);
        Assert.Equal((expected, expected == 1), (thing.Transform.LocalPosition.X, thing.Transform.Find("Wide").SceneObject.ActiveSelf));
    }

    [Theory]
    [InlineData(1024, 768, 512, 0.5f, 10)]
    [InlineData(1920, 1080, 682.67f, 1, 110)]
    public void What_keeps_to_the_screen_finds_its_place_and_size_on_each(int width, int height, float edge, float size, float shift)
    {
        Window.Resize(width, height);
        var eye = Make<Camera>("Eye");
        (eye.IsOrthographic, eye.OrthographicSize) = (true, 384);
        CameraManager.Instance.RegisterCamera("GUICamera", eye, applyAspect: false);
        var all = Load("""
            {
                "children": [
                    { "name": "Edge", "at": [0, 7, 0], "components": [{ "type": "SnapToScreenEdge", "m_RepositionAxis": "XOnly", "m_ScreenPositionRatio_X": 0.5 }] },
                    { "name": "Sized", "components": [{ "type": "ScaleByScreenRatio", "m_ScreenRatioData": [{ "m_ScreenRatios": ["iPad_4_3"], "m_ScaleRatio": 0.5 }] }] },
                    { "name": "Moved", "rect": {}, "components": [{ "type": "CanvasRepositionToResizeCam", "_repositionable": "Moved", "_aspectMin": [4, 3], "_aspectMax": [16, 9], "_anchoredPositionMin": [10, 0], "_anchoredPositionMax": [110, 0] }] },
                    { "name": "Listed", "rect": { "SizeDelta": [100, 100] }, "children": [{ "name": "Item", "rect": { "AnchoredPosition": [50, 0] }, "components": [{ "type": "UIScrollZoomEffect", "m_ScalingCurve": [[0, 1], [1, 3]] }] }] }
                ]
            }
            """).Transform;
        Frames(1);
        Assert.Equal((edge, 7), (MathF.Round(all.Find("Edge").Position.X, 2), all.Find("Edge").Position.Y));
        Assert.Equal(new Vector3(size, size, 1), all.Find("Sized").LocalScale);
        Assert.Equal(shift, ((RectTransform)all.Find("Moved")).AnchoredPosition.X, 0.2f);
        all.Find("Listed/Item").SceneObject.GetComponent<UIScrollZoomEffect>().Apply();
        Assert.Equal(2, all.Find("Listed/Item").LocalScale.X, 0.1f);
    }

    [Fact]
    public void A_button_shows_what_belongs_to_a_press_only_while_it_is_pressed()
    {
        var button = Load("""
            {
                "components": [{ "type": "EliteUIButton", "IconObject": "Icon", "m_ButtonDownAdditionalVisual": "Glow", "m_ButtonUpAdditionalVisual": "Shade", "m_CustomButtonDownScale": true, "m_ButtonDownLocalScale": [0.8, 0.8, 1], "m_UseCustomIconObjectDownScale": true, "m_CustomIconObjectDownScale": [2, 2, 1] }],
                "size": 1.5,
                "children": [{ "name": "Icon" }, { "name": "Glow" }, { "name": "Shade" }]
            }
            """).GetComponent<EliteUIButton>();
        Frames(1);
        Assert.Equal((false, true, 1.5f, 1f), Look());
        button.OnButtonDown();
        Assert.Equal((true, false, 0.8f, 2f), Look());
        button.OnButtonCancel();
        Assert.Equal((false, true, 1.5f, 1f), Look());

        var toggle = Load("""{ "components": [{ "type": "EliteUIToggleButton", "m_ButtonOnAdditionalVisual": "Day", "m_ButtonOffAdditionalVisual": "Night" }], "children": [{ "name": "Day" }, { "name": "Night" }] }""").GetComponent<EliteUIToggleButton>();
        Frames(1);
        toggle.SetButtonOn(true);
        Assert.Equal((true, false), (toggle.Transform.Find("Day").SceneObject.ActiveSelf, toggle.Transform.Find("Night").SceneObject.ActiveSelf));

        (bool Glow, bool Shade, float Size, float Icon) Look()
            => (button.Transform.Find("Glow").SceneObject.ActiveSelf, button.Transform.Find("Shade").SceneObject.ActiveSelf, button.Transform.LocalScale.X, button.Transform.Find("Icon").LocalScale.X);
    }

    [Fact]
    public void All_pictures_of_a_button_take_the_colour_of_its_state()
    {
        var button = Load("""
            {
                "rect": {}, "components": [{ "type": "MultiTintZUIButton", "_targetGraphics": ["A", "B"], "Colors": { "NormalColor": "#ff0000", "DisabledColor": "#0000ff", "ColorMultiplier": 1, "FadeDuration": 0.1 } }],
                "children": [{ "name": "A", "rect": {}, "components": ["Image"] }, { "name": "B", "rect": {}, "components": ["Image"] }]
            }
            """).GetComponent<MultiTintZUIButton>();
        Frames(20);
        Assert.Equal([new Color(1, 0, 0), new Color(1, 0, 0)], Tints());
        button.IsInteractable = false;
        Frames(20);
        Assert.Equal([new Color(0, 0, 1), new Color(0, 0, 1)], Tints());

        Color[] Tints() => [.. button.GetComponentsInChildren<Image>().Select(static image => image.Tint)];
    }

    [Fact]
    public void A_line_runs_below_letters_and_a_long_page_rolls_up_by_itself()
    {
        var text = Load("""
            {
                "components": [
                    { "type": "WorldText", "CharacterSize": 3 }, { "type": "BoxCollider", "Size": [90, 9, 1] }, "LineRenderer",
                    { "type": "LocalizedUnderlinedText", "DefaultText": "Read me", "IgnoreTextColor": true, "m_Text": ".", "m_LineRenderer": ".", "m_SpaceBetweenLineAndText": 1, "m_LineWidth": 0.2 }
                ]
            }
            """);
        Frames(2);
        var (line, letters) = (text.GetComponent<LineRenderer>().Points, text.GetComponent<WorldText>().Bounds);
        Assert.Equal((letters.Min.X, letters.Max.X, letters.Min.Y - 1), (line[0].X, line[1].X, line[0].Y));

        var page = Load("""
            {
                "components": [{ "type": "BoxCollider", "Size": [200, 200, 1] }, { "type": "QXVScrollableView", "ScrollingObject": "Page" }],
                "children": [{ "name": "Page", "components": [{ "type": "BoxCollider", "Size": [200, 800, 1] }] }]
            }
            """).GetComponent<QXVScrollableView>();
        Frames(1);
        page.DoScrollUp();
        Assert.Equal(300, page.ScrollingObject.Transform.Position.Y, 0.1f);
        Frames(15);
        Assert.InRange(page.ScrollingObject.Transform.Position.Y, -100, 100);
        Frames(60);
        Assert.Equal(-300, page.ScrollingObject.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void Entries_of_a_list_shrink_away_from_its_middle()
    {
        var all = Load("""
            {
                "children": [
                    { "name": "Begin", "at": [-300, 0, 0] }, { "name": "End", "at": [300, 0, 0] },
                    {
                        "name": "Data", "components": [{ "type": "ScrollData", "ShouldSortComponentList": false }],
                        "children": [
                            { "name": "A", "components": [{ "type": "ScrollDataItem", "ItemID": "A", "ToBeDisplayed": "Data/A/Shown" }], "children": [{ "name": "Shown", "components": [{ "type": "BoxCollider", "Size": [100, 100, 1] }] }] },
                            { "name": "B", "components": [{ "type": "ScrollDataItem", "ItemID": "Splitter", "ToBeDisplayed": "Data/B/Shown" }], "children": [{ "name": "Shown", "components": [{ "type": "BoxCollider", "Size": [100, 100, 1] }] }] },
                            { "name": "C", "components": [{ "type": "ScrollDataItem", "ItemID": "C", "ToBeDisplayed": "Data/C/Shown" }], "children": [{ "name": "Shown", "components": [{ "type": "BoxCollider", "Size": [100, 100, 1] }] }] }
                        ]
                    },
                    { "name": "List", "components": [{ "type": "ScrollItemController", "InitialScrollData": "Data", "_beginClippingPoint": "Begin", "_endClippingPoint": "End", "NbItemContainer": 3, "_fixedPadding": 20 }] }
                ]
            }
            """);
        var list = all.GetComponentInChildren<ScrollItemController>();
        list.CurrentScrollBehaviour = new ScaleMomentumScrollBehaviour(list);
        Frames(2);
        foreach (var entry in list.ScrollData.ComponentList)
        {
            var (shown, middle) = (entry.ToBeDisplayed.Transform, list.CenterPoint.Position.X);
            var expected = entry.ItemID == "Splitter" ? 1 : 1 - 0.15f * MathF.Min(MathF.Abs(shown.Position.X - middle), 250) / 250;
            Assert.Equal(expected, shown.LocalScale.X, 0.01f);
        }
        Assert.True(list.ScrollData.ComponentList[0].ToBeDisplayed.Transform.LocalScale.X < 0.95f);
    }

    [Theory]
    [InlineData("en", true)]
    [InlineData("ja", false)]
    public void Languages_with_other_signs_have_a_label_of_their_own(string language, bool isFine)
    {
        Write("Configs/Localization.json", """{ "SupportedLocales": ["en", "ja"] }""");
        Write($"Configs/Localization/{language}/strings.json", """{ "WOOF": "Woof" }""");
        CoreServices.Set<ILocalizationService>(new LocalizationService([], new AndroidInterop(() => language)));
        var all = Load("""
            {
                "components": [{ "type": "UnsupportedLanguagesSwapper", "m_DistanceFieldTextObject": "Fine", "m_BoundedTextObject": "Plain", "m_DistanceFieldText": "Fine", "m_BoundedText": "Plain", "m_LocalizedKey": "WOOF" }],
                "children": [
                    { "name": "Fine", "components": ["WorldText"] },
                    { "name": "Plain", "components": ["WorldText", { "type": "BoxCollider", "Size": [9, 9, 1] }, { "type": "BoundedText", "IgnoreTextColor": true }] }
                ]
            }
            """);
        Frames(2);
        var swapper = all.GetComponent<UnsupportedLanguagesSwapper>();
        Assert.Equal((isFine, !isFine, "Woof"), (all.Transform.Find("Fine").SceneObject.ActiveSelf, all.Transform.Find("Plain").SceneObject.ActiveSelf, swapper.CurrentText));
        swapper.SetLocalizedKey("MIAOW");
        CoreServices.Remove<ILocalizationService>(disposing: false);
        Assert.Equal("Woof", swapper.CurrentText);
    }

    private SceneObject Load(string template)
    {
        Write("Widget.template.json", template);
        return Instantiate(Resources.Load<SceneObject>("Widget"));
    }
}
