using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Json;
using Roded.UI;

namespace Roded.Tests.UI;

public class ButtonEffectTests : KitTest
{
    [Fact]
    public void A_button_shrinks_while_it_is_pressed()
    {
        var button = PutControl<ZUIButton>();
        button.Transform.LocalScale = new Vector3(2, 2, 1);
        button.SceneObject.SetActive(false);
        var effect = button.SceneObject.AddComponent<ScaleButtonEffect>();
        Fill(effect, "_useScaleByFactor", true);
        Fill(effect, "_scaleByFactor", 0.9f);
        button.SceneObject.SetActive(true);
        Touch(Engine.Device.TouchPhase.Began, button.Transform);
        Assert.Equal(new Vector3(1.8f, 1.8f, 0.9f), button.Transform.LocalScale);
        Touch(Engine.Device.TouchPhase.Ended, button.Transform);
        Assert.Equal(new Vector3(2, 2, 1), button.Transform.LocalScale);
    }

    [Theory]
    [InlineData("""{ "FlowAction": "SHOP", "UseAgeGate": true }""", "SHOP", true)]
    [InlineData("""{ "FlowAction": 12, "UseAgeGate": "yes" }""", "12", false)]
    [InlineData("""{ "FlowAction": {} }""", "", false)]
    [InlineData("""{}""", "", false)]
    public void Settings_forgive_what_is_wrong(string json, string action, bool gate)
    {
        var settings = new ButtonEffectsSettings((System.Collections.Hashtable)RodedJson.JSONDecode(json));
        var isGated = false;
        settings.UseAgeGate(ref isGated);
        Assert.Equal((action, gate), (settings.FlowAction, isGated));
    }

    [Fact]
    public void The_configuration_sends_a_button_elsewhere_unless_it_says_nothing()
    {
        var effect = PutControl<ZUIButton>().SceneObject.AddComponent<FlowButtonEffect>();
        (effect.ConfigID, effect.Action) = ("Door", "HOME");
        var configuration = DataAsset.Create<RodedUIConfiguration>();
        configuration.ButtonEffectsSettings["Door"] = new ButtonEffectsSettings(null);
        ZUIInitializer.OnConfigurationUpdated(configuration);
        Assert.Equal("HOME", effect.Action);
        configuration.ButtonEffectsSettings["Door"] = new ButtonEffectsSettings(new() { ["FlowAction"] = "SHOP" });
        ZUIInitializer.OnConfigurationUpdated(configuration);
        Assert.Equal("SHOP", effect.Action);
    }

    [Fact]
    public void Telemetry_hears_how_a_toggle_will_stand()
    {
        var toggle = PutControl<ZUIToggle>();
        var effect = toggle.SceneObject.AddComponent<TelemetryButtonEffect>();
        Fill(effect, "_eventName", "Sounds");
        Fill(effect, "_logPressedEvent", true);
        Tap(toggle.Transform);
        Assert.Equal(new Dictionary<string, string> { ["Toggled"] = "True" }, effect.Parameters);
        Assert.Equal("Paid.Sounds_Tapped", effect.FormatEventName("Sounds", "Tapped"));
    }
}
