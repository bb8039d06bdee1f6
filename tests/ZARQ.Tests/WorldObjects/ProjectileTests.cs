using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What the pups throw, each in its own way.</summary>
public sealed class ProjectileTests : WorldObjectTest
{
    private const string Turning = """
        "ToRotate": "Looks", "Renderers": ["Looks"], "FadeTime": 0.25 }], "children": [{ "name": "Looks", "components": [{ "type": "MeshRenderer", "SharedMaterials": ["Plain"] }] }, { "name": "Dust" }] }
        """;

    [Theory]
    [InlineData("HammerShootableObject", "")]
    [InlineData("TornadoShootableObject", """ "GroundVFX": "Dust", "OppositeToRotate": "Dust",""")]
    public void It_turns_all_the_way_fades_at_its_end_and_arrives_once(string kind, string more)
    {
        var thrown = Make($$"""{ "components": [{ "type": "{{kind}}",{{more}} {{Turning}}""");
        var looks = thrown.Transform.Find("Looks");
        var arrivals = 0;
        thrown.LaunchTo(null, new Vector3(0, 0, 8), heightStrength: 1, duration: 1, (_, _) => arrivals++);
        Frames(20);
        Assert.True(Vector3.Angle(looks.Up, Vector3.Up) + Vector3.Angle(looks.Forward, Vector3.Forward) > 1);
        Assert.Equal(1, Left(looks));
        Frames(34);
        Assert.InRange(Left(looks), 0.01f, 0.9f);
        Assert.Equal(0, arrivals);
        Frames(12);
        Assert.Equal(1, arrivals);
        Assert.False(Alive(thrown));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void A_whirlwind_raises_dust_only_near_the_ground(float height, bool isDusty)
    {
        var thrown = Make($$"""{ "components": [{ "type": "TornadoShootableObject", "GroundVFX": "Dust", {{Turning}}""");
        thrown.LaunchTo(null, new Vector3(0, height, 5), heightStrength: 1, duration: 1, null);
        Assert.Equal(isDusty, thrown.Transform.Find("Dust").SceneObject.ActiveSelf);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(12)]
    public void A_wave_reaches_what_is_near_and_what_is_far(float distance)
    {
        Write("Waves.asset.json", """{ "type": "AnimatorController", "Floats": { "WaveBlend": 0 }, "Layers": [{ "Name": "Wave", "States": [{ "Name": "Rests" }] }] }""");
        var wave = Make("""
            {
              "components": [{ "type": "WaveShootableObject", "WaveAnimator": "Origin", "WaveParticleSystem": "Origin/Heaps", "WaveEndCollider": "End", "MinimumDistanceToCollider": 1 }],
              "children": [
                { "name": "Origin", "components": [{ "type": "Animator", "Controller": "Waves" }], "children": [{ "name": "Heaps", "components": [{ "type": "ParticleEmitter", "Rate": 14, "MaxCount": 8, "ShapeAngle": 1, "Lifetime": [0.5, 0.5], "StartSpeed": [8, 8] }] }] },
                { "name": "End", "at": [0, 0, 4] }
              ]
            }
            """);
        var arrivals = 0;
        wave.LaunchTo(null, new Vector3(0, 0, distance), heightStrength: 1, duration: 0.6f, (_, _) => arrivals++);
        Frames(120);
        Assert.Equal(1, arrivals);
    }

    [Fact]
    public void A_collected_balloon_hides_and_has_another_look_when_it_comes_back()
    {
        var balloon = Place("""
            {
              "components": [{ "type": "BalloonController", "BalloonShapes": ["Anchor/Round", "Anchor/Heart"], "BalloonColors": ["#ff0000"], "BalloonAnchor": "Anchor" }],
              "states": [{ "name": "Hovers", "do": ["Teller"] }],
              "children": [{ "name": "Anchor", "children": [{ "name": "Round", "components": ["MeshRenderer"] }, { "name": "Heart", "components": ["MeshRenderer"] }] }]
            }
            """);
        var anchor = balloon.Transform.Find("Anchor");
        Assert.True(anchor.Find("Round").SceneObject.ActiveSelf != anchor.Find("Heart").SceneObject.ActiveSelf);
        balloon.GetController<BalloonController>().OnBalloonCollected();
        Assert.False(anchor.SceneObject.ActiveSelf);
        Assert.True(anchor.Find("Round").SceneObject.ActiveSelf != anchor.Find("Heart").SceneObject.ActiveSelf);
    }

    [Theory]
    [InlineData(false, 34)]
    [InlineData(true, 9)]
    public void Where_all_the_screen_is_a_target_a_balloon_wins_even_behind_a_wall_and_the_sky_is_far_away(bool hasBalloon, float aim)
    {
        Write("Eye.template.json", """{ "components": [{ "type": "SandboxCameraService", "m_MainCamera": "Eye" }], "children": [{ "name": "Eye", "components": ["Camera"] }] }""");
        var cameras = Instantiate(Resources.Load<SceneObject>("Eye")).GetComponent<SandboxCameraService>();
        Locator.Set(cameras);
        var sheet = Place("""
            {
              "at": [0, 0, 4],
              "components": ["WorldObjectTouchReceiver", { "type": "BoxCollider", "Size": [4, 4, 0.01] }],
              "states": [{ "name": "Aims", "do": [{ "type": "OverlayShootingBehaviour", "IsTouchable": false, "ShootTarget": "Aim", "colliderMask": 1, "otherShootableLayers": 2048, "environmentLayers": 512 }] }],
              "children": [{ "name": "Aim" }]
            }
            """);
        if (hasBalloon)
        {
            MakeBox("Wall", LayerConstants.LayerNames.TERRAIN, new Vector3(0, 0, 6), new Vector3(4, 4, 0.01f));
            Place("""{ "at": [0, 0, 9], "layer": "Detection", "components": ["WorldObjectTouchReceiver", { "type": "BoxCollider", "Size": [1, 1, 0.01] }], "states": [{ "name": "Hovers", "do": ["ShootableBehavior"] }] }""");
        }
        var finger = (Vector2)cameras.MainCamera.WorldToScreen(new Vector3(0, 0, 4));
        sheet.WorldObjectTouchReceiver.OnTouchBegan(new TouchEvent { Position = finger });
        Assert.Equal(aim, sheet.Transform.Find("Aim").Position.Z, 0.1f);
    }

    private static float Left(Transform looks) => looks.GetComponent<MeshRenderer>().Material.GetColor("_Color").A;

    private ShootableObject Make(string template)
    {
        Write("Shaders/Plain.shader", "color _Color #ffffff\n\nsurface:\nvoid surface(inout Surface s)\n{\n}\n");
        Write("Plain.material.json", """{ "shader": "Plain", "_Color": "#ffffff" }""");
        Write("Thrown.template.json", template);
        var thrown = Instantiate(Resources.Load<SceneObject>("Thrown")).GetComponent<ShootableObject>();
        Frames(1);
        return thrown;
    }
}
