using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What goes by the picture: parts that keep their place in it, other cameras, snow before one's eyes.</summary>
public sealed class CameraAndParticleBehaviourTests : WorldObjectTest
{
    private readonly Camera _camera = Make<Camera>("Eye");

    public CameraAndParticleBehaviourTests()
    {
        _camera.Transform.Position = new Vector3(0, 0, -10);
        CameraManager.Instance.RegisterCamera("GameplayCamera", _camera, applyAspect: false);
    }

    public override void Dispose()
    {
        CameraManager.Instance.UnregisterCamera("GameplayCamera");
        base.Dispose();
    }

    private WorldObject PlaceWith(string does) => Place($$"""
        {
          "states": [{ "name": "First", "do": [{{does}}] }, { "name": "Second" }],
          "children": [
            { "name": "Home", "children": [{ "name": "Part" }] }, { "name": "Look", "components": [{ "type": "VirtualCamera", "Priority": 3 }] },
            { "name": "Old", "components": [{ "type": "ParticleEmitter", "PlaysOnEnable": false }] }, { "name": "New", "components": [{ "type": "ParticleEmitter", "PlaysOnEnable": false, "Rate": 0, "ShapeSize": [20, 10, 1] }] }
          ]
        }
        """);

    private static T Find<T>(WorldObject thing, string name) where T : SceneComponent => thing.Transform.Find(name).SceneObject.GetComponent<T>();

    [Fact]
    public void A_part_keeps_its_place_in_the_picture_wherever_the_camera_goes()
    {
        var thing = PlaceWith("""{ "type": "CameraBasedPositioningBehaviour", "transformToMove": "Home/Part", "baseTransform": "Home", "viewportOffset": [0.25, 0, 0] }""");
        var positioning = thing.GetBehaviour<CameraBasedPositioningBehaviour>();
        positioning.OnVisible();
        foreach (var far in new[] { -10f, -30 })
        {
            _camera.Transform.Position = new Vector3(3, 0, far);
            for (var i = 0; i < 40; i++)
            {
                Turn(0.3f);
            }
            var gap = _camera.WorldToViewport(thing.Transform.Find("Home/Part").Position) - _camera.WorldToViewport(thing.Transform.Find("Home").Position);
            Assert.True(Vector3.Distance(new Vector3(0.25f, 0, 0), gap) < 0.01f, $"{gap}");
        }
        var place = thing.Transform.Find("Home/Part").Position;
        positioning.OnHidden();
        _camera.Transform.Position = Vector3.Back;
        Turn(1);
        Assert.Equal(place, thing.Transform.Find("Home/Part").Position);
    }

    [Fact]
    public void A_thing_lets_one_see_through_another_camera()
    {
        var thing = PlaceWith("""{ "type": "VirtualCameraPriorityBehaviour", "VirtualCamera": "Look", "Priority": 40 }""");
        Assert.Equal(3, Find<VirtualCamera>(thing, "Look").Priority);
        thing.GetBehaviour<VirtualCameraPriorityBehaviour>().TriggerBehavior();
        Assert.Equal(40, Find<VirtualCamera>(thing, "Look").Priority);
    }

    [Fact]
    public void Snow_hangs_before_the_camera_until_its_state_is_over()
    {
        var thing = PlaceWith("""{ "type": "CameraParentedParticlesBehaviour", "ParticlesParent": "Home", "ParticlesToMove": "New", "ParticleSystems": ["New"], "TriggerOnActivate": true, "PlayParticlesOnTrigger": true }""");
        var snow = _camera.Transform.Find("New").SceneObject.GetComponent<ParticleEmitter>();
        Assert.True(snow.IsEmitting);
        thing.ForceEndCurrentState();
        Assert.Equal((thing.Transform.Find("Home"), false), (snow.Transform.Parent, snow.IsEmitting));
    }

    [Fact]
    public void Flakes_that_leave_the_picture_come_in_again_on_the_other_side_at_their_height()
    {
        var thing = PlaceWith("""{ "type": "CameraTilingParticleBehaviour", "ParticleSystems": ["New"] }""");
        var snow = Find<ParticleEmitter>(thing, "New");
        snow.Emit(1);
        snow.Particles[0].Position = new Vector3(11, 2, -9);
        thing.GetBehaviour<CameraTilingParticleBehaviour>().TriggerBehavior();
        Assert.True(Vector3.Distance(new Vector3(-9, 2, -9), snow.Particles[0].Position) < 0.01f, $"{snow.Particles[0].Position}");
    }

    [Fact]
    public void Smoke_comes_only_where_something_burned()
    {
        var thing = PlaceWith("""{ "type": "CancelModeWorldObjectParticleBehaviour", "TriggerOnce": false, "previousParticlesToCancel": ["Old"], "ParticleSystems": ["New"] }""");
        var (fire, smoke, puts) = (Find<ParticleEmitter>(thing, "Old"), Find<ParticleEmitter>(thing, "New"), thing.GetBehaviour<CancelModeWorldObjectParticleBehaviour>());
        puts.TriggerBehavior();
        Assert.False(smoke.IsEmitting);
        fire.Play();
        puts.TriggerBehavior();
        Assert.Equal((false, true), (fire.IsAlive, smoke.IsEmitting));
    }

    [Theory]
    [InlineData("", 1, 0, 0)]
    [InlineData("\"ChangeStartColor\": false, ", 0, 1, 0)]
    [InlineData("\"ChangeStartColor\": false, \"ChangeColorOverLifetime\": false, ", 0, 0, 1)]
    [InlineData("\"ChangeColor\": false, ", 0, 0, 0)]
    public void Sparks_get_one_new_colour_at_a_time(string without, int start, int life, int speed)
    {
        var settings = """ "ChangeColor": true, "ChangeStartColor": true, "ChangeColorOverLifetime": true, "ChangeColorBySpeed": true, """;
        foreach (var off in without.Split(", ", System.StringSplitOptions.RemoveEmptyEntries))
        {
            settings = settings.Replace(off.Replace("false", "true"), off);
        }
        var thing = PlaceWith($$"""{ "type": "ChangeParticlePropertyBehaviour",{{settings}}"ParticleSystems": ["New"], "StartColor": [[0, "#ff0000"]], "ColorOverLifetime": [[0, "#00ff00"]], "ColorBySpeed": [[0, "#0000ff"]] }""");
        thing.GetBehaviour<ChangeParticlePropertyBehaviour>().TriggerBehavior();
        var sparks = Find<ParticleEmitter>(thing, "New");
        Assert.Equal((start, life, speed), (sparks.Palette.Count, sparks.ColorOverLife.Keys.Count, sparks.ColorBySpeed.Keys.Count));
    }
}
