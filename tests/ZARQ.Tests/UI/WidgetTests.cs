using System.Linq;
using Engine.Assets;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.UI.Utilities;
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
        Assert.Equal([2.1f, 1, 1, 1, 1, 1, 2.1f], sizes.Select(static size => System.MathF.Round(size, 1)));
        pulse.Stop();
        Assert.Equal(2, pulse.Transform.LocalScale.X);
        Frames(300);
        Assert.Equal(2, pulse.Transform.LocalScale.X);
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
        => Assert.Equal(expected, AspectRatioTransform.GetRatio(System.Enum.Parse<AspectRatioTransform.Transformer.ClampMode>(mode), new Vector2(4, 3), new Vector2(16, 9), aspect));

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

    private SceneObject Load(string template)
    {
        Write("Widget.template.json", template);
        return Instantiate(Resources.Load<SceneObject>("Widget"));
    }
}
