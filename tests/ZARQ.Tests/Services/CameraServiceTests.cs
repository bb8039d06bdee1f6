using System;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.PostProcessing.Bloom;
using ZARQ.Cameras;
using ZARQ.Hardware;
using ZARQ.Services;
using ZARQ.Services.Minigames;
using ZARQ.Tests.Characters;

namespace ZARQ.Tests.Services;

/// <summary>A pup between a lane, a yard in it and a tower, each with a camera of its own.</summary>
public sealed class CameraServiceTests : PupTest
{
    private const string Eye = """{ "type": "Camera" }, "CameraBrain" """;

    private readonly SandboxCameraService _cameras;

    public CameraServiceTests()
    {
        var names = Enumerable.Range(0, 32).Select(static layer => Layers.NameOf(layer)).ToArray();
        names[14] = "CameraZoneDetection";
        Layers.SetNames(names);
        foreach (var shader in new[] { "Gather", "Spread" })
        {
            Write($"Shaders/Bloom/{shader}.shader", "surface:\nvec4 flatColor(vec4 color, vec2 uv, vec2 extra) { return color; }\n");
        }
        Write("Data.asset.json", """{ "type": "CameraServiceData" }""");
        Write("Cameras.template.json", $$"""
            {
              "components": [{ "type": "SandboxCameraService", "m_MainCamera": "Eye", "m_CameraBrain": "Eye", "m_DefaultVirtualCamera": "Driving", "m_PupGroundVirtualCamera": "Walking", "m_VirtualCamerasAnchor": ".", "_defaultImpulseListener": "Driving", "m_Data": "Data", "_bloom": "Eye", "m_CameraStabCurve": [[0, 0], [0.5, 1], [1, 0]], "m_CameraStabIntensity": 1, "m_CameraStabDuration": 0.5 }],
              "children": [{ "name": "Eye", "components": [{{Eye}}, { "type": "BloomPostProcess", "_cullingMask": 7 }] }, { "name": "Driving", "turn": [20, 0, 0], "components": ["VirtualCamera", { "type": "CameraImpulseListener", "Gain": 0.5 }] }, { "name": "Walking", "components": ["VirtualCamera"] }]
            }
            """);
        _cameras = Instantiate(Resources.Load<SceneObject>("Cameras")).GetComponent<SandboxCameraService>();
        Locator.Set(_cameras);
        MakePup("""{ "type": "LocalTransformController", "m_LocalTransform": ".", "m_IsEnabled": false }, "AssetVisual" """);
        _cameras.Initialize();
    }

    public override void Dispose()
    {
        _cameras.Dispose();
        base.Dispose();
    }

    private void MakeZone(string name, float x, int priority, float radius = 4, string type = "CameraZone")
    {
        Write($"{name}.template.json", $$"""
            {
              "at": [{{x}}, 0, 0], "layer": "CameraZoneDetection",
              "components": [{ "type": "SphereCollider", "Radius": {{radius}}, "IsTrigger": true }, { "type": "{{type}}", "Priority": {{priority}}, "VirtualCamera": "{{name}}Eye", "Collider": "." }],
              "children": [{ "name": "{{name}}Eye", "components": [{ "type": "VirtualCamera", "Priority": 0 }] }]
            }
            """);
        Instantiate(Resources.Load<SceneObject>(name));
    }

    private string GoTo(float x)
    {
        Characters.CurrentCharacter.Transform.Position = new Vector3(x, 0, 0);
        Frames(1);
        _cameras.UpdateSandboxCamera(1 / 60f);
        return string.Join(' ', Scenes.Active.Roots.SelectMany(static root => root.GetComponentsInChildren<VirtualCamera>()).Where(static camera => camera.Priority > 0).Select(static camera => camera.SceneObject.Name).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void The_zone_that_counts_most_shows_the_pup_and_among_equals_the_one_it_came_from()
    {
        MakeZone("Lane", 10, 1);
        MakeZone("Path", 15, 1);
        MakeZone("Yard", 21, 2);
        Assert.Equal("Driving", GoTo(0));
        Assert.Equal("LaneEye", GoTo(9));
        Assert.Equal("LaneEye", GoTo(12.5f));
        Assert.Equal("PathEye", GoTo(15.5f));
        Assert.Equal("PathEye", GoTo(12.5f));
        Assert.Equal("YardEye", GoTo(17.5f));
        Assert.Equal("Driving", GoTo(40));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    [InlineData(0, -1)]
    [InlineData(-1, 0)]
    public void Whoever_drives_leaves_more_of_the_picture_to_what_lies_ahead(int east, int north)
    {
        var pup = Characters.CurrentCharacter;
        var way = new Vector3(east, 0, north);
        _cameras.TurnOnMainCamera();
        for (var i = 0; i < 90; i++)
        {
            pup.Transform.Rotation = Quaternion.Look(way);
            pup.Transform.Position += way * 0.1f;
            Turns(1, pup);
            Frames(1);
            _cameras.UpdateService(1 / 60f);
        }
        var place = _cameras.CameraBrain.Live.ScreenPlace - new Vector2(0.5f, 0.5f);
        Assert.Equal((-east, -north), (MathF.Sign(MathF.Round(place.X, 2)), MathF.Sign(MathF.Round(place.Y, 2))));
    }

    [Fact]
    public void A_tower_stays_in_sight_until_another_is_entered()
    {
        MakeZone("Tower", 10, 0, type: "PriorityCameraZone");
        MakeZone("Mill", 30, 0, type: "PriorityCameraZone");
        Assert.Equal("TowerEye", GoTo(10));
        Assert.Equal("TowerEye", GoTo(20));
        Assert.Equal("MillEye", GoTo(30));
        Assert.Equal("MillEye", GoTo(0));
    }

    [Fact]
    public void A_zone_feels_a_push_as_the_usual_camera_does()
    {
        MakeZone("Lane", 10, 1);
        GoTo(10);
        Assert.Equal(1, EyeOf("Lane").ShakeGain);
        _cameras.TriggerCameraShake();
        Assert.Equal(0.5f, EyeOf("Lane").ShakeGain);

        VirtualCamera EyeOf(string zone) => _cameras.GetComponentsInChildren<VirtualCamera>().Single(camera => camera.SceneObject.Name == zone + "Eye");
    }

    [Fact]
    public void A_push_leaves_no_camera_out_of_place()
    {
        MakeZone("Lane", 10, 1);
        _cameras.TurnOnMainCamera();
        GoTo(0);
        Frames(1);
        var driving = _cameras.CameraBrain.Live.GetComponent<VirtualCameraOffset>();
        _cameras.TriggerCameraStab();
        _cameras.UpdateService(0.25f);
        Assert.Equal(1, driving.Offset.Y, 3);
        GoTo(9);
        Frames(1);
        _cameras.CameraBrain.Cut();
        _cameras.UpdateService(0.3f);
        Assert.Equal("LaneEye", _cameras.CameraBrain.Live.SceneObject.Name);
        Assert.Equal(0, driving.Offset.Y);
    }

    [Fact]
    public void What_shines_goes_back_one_step_at_a_time()
    {
        var bloom = _cameras.MainCamera.GetComponent<BloomPostProcess>();
        _cameras.RevertBloomCameraToDefaultCullingMask();
        Assert.Equal(7, bloom.CullingMask);
        _cameras.SetBloomCameraCullingMask(1);
        _cameras.SetBloomCameraCullingMask(2);
        _cameras.RevertBloomCameraToDefaultCullingMask();
        Assert.Equal(1, bloom.CullingMask);
        _cameras.RevertBloomCameraToDefaultCullingMask();
        Assert.Equal(7, bloom.CullingMask);
    }

    [Fact]
    public void A_minigame_looks_where_it_is_told_and_holds_still_in_a_pause()
    {
        Write("Game.template.json", $$"""
            {
              "components": [{ "type": "MinigameCameraService", "m_MainCamera": "Eye", "m_CameraBrain": "Eye", "m_DefaultVirtualCamera": "Intro", "m_IntroCamera": "Intro", "m_GameplayCamera": "Play", "m_IPhoneZoom": 2, "m_VirtualCameraMapping": [{ "m_Name": "Near", "m_VirtualCamera": "Near" }] }],
              "children": [{ "name": "Eye", "components": [{{Eye}}] }, { "name": "Intro", "components": [{ "type": "VirtualCamera", "FieldOfView": 60 }] }, { "name": "Play", "components": [{ "type": "VirtualCamera", "FieldOfView": 60 }, { "type": "MixingCamera", "_cameras": ["Hens"] }] }, { "name": "Hens", "components": [{ "type": "VirtualCamera", "FieldOfView": 60 }] }, { "name": "Near", "components": ["VirtualCamera"] }]
            }
            """);
        var game = Instantiate(Resources.Load<SceneObject>("Game")).GetComponent<MinigameCameraService>();
        game.Initialize();
        VirtualCamera Find(string name) => game.Transform.Find(name).GetComponent<VirtualCamera>();
        game.GoToGameplayCamera();
        game.GoToIntroCamera();
        game.GoToGameplayCamera();
        Assert.Equal((0, 10), (Find("Intro").Priority, Find("Play").Priority));
        // On a small screen everything is nearer, but only once.
        Assert.Equal(ZARQHardwareManager.IsTablet ? 60 : 30, Find("Play").FieldOfView);
        Assert.Equal(Find("Play").FieldOfView, Find("Hens").FieldOfView);
        game.SetCurrentDefaultCamera("Nowhere");
        Assert.Equal(10, Find("Play").Priority);
        game.SetCurrentDefaultCamera("Near");
        Assert.Equal((0, 10), (Find("Play").Priority, Find("Near").Priority));
        Roded.Pausing.PauseManager.Instance.Pause();
        Assert.Equal(0, CameraBrain.DeltaOverride);
        Roded.Pausing.PauseManager.Instance.Resume();
        Assert.Equal(-1, CameraBrain.DeltaOverride);
        game.Dispose();
    }
}
