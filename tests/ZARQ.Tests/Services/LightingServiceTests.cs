using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.Tests.Services;

public sealed class LightingServiceTests : GameTest
{
    [Fact]
    public void A_place_has_one_light_at_a_time()
    {
        Write("Lights.template.json", """{ "components": [{ "type": "LightingService", "m_DefaultLightData": { "Light": "Sun" } }], "children": [{ "name": "Sun", "components": ["SunLight"] }, { "name": "Moon", "active": false, "components": ["SunLight"] }] }""");
        var lights = Instantiate(Resources.Load<SceneObject>("Lights")).GetComponent<LightingService>();
        var (sun, moon) = (lights.Transform.Find("Sun").SceneObject, lights.Transform.Find("Moon").SceneObject);
        lights.Initialize();
        lights.OverrideLighting(new LightingService.LightingData { Light = moon.GetComponent<SunLight>() });
        Assert.Equal((false, true), (sun.ActiveSelf, moon.ActiveSelf));
        lights.ApplyDefaultLighting();
        Assert.Equal((true, false), (sun.ActiveSelf, moon.ActiveSelf));
    }
}
