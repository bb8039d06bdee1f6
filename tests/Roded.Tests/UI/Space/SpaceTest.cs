using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Cameras;
using Roded.Touches;

namespace Roded.Tests.UI.Space;

/// <summary>A camera of the interface that sees a space as large as the window: one unit a pixel, its middle at zero.</summary>
public abstract class SpaceTest : KitTest
{
    protected SpaceTest()
    {
        Write("Prefabs/Cameras/SceneCameraSetup.asset.json", """{ "type": "SceneCameraSetup" }""");
        Write("Prefabs/Cameras/MainCamera.template.json", """{ "components": [{ "type": "Camera", "IsOrthographic": true }] }""");
        Write("Prefabs/Cameras/GUICamera.template.json", """{ "at": [0, 0, -500], "components": [{ "type": "Camera", "IsOrthographic": true, "OrthographicSize": 360, "Far": 1000 }] }""");
        Eye = CameraManager.Instance.GUICamera;
        TouchManager.Instance.AddCamera(Eye);
    }

    protected Camera Eye { get; }

    /// <summary>Something with a box to touch, not yet created, so that it can be filled as content would.</summary>
    protected static T MakeThing<T>(string name, Vector3 at, Vector3 size, Transform parent = null) where T : SceneComponent
    {
        var thing = new SceneObject(name, parent, active: false);
        thing.Transform.LocalPosition = at;
        thing.AddComponent<BoxCollider>().Size = size;
        return thing.AddComponent<T>();
    }

    protected static void Finger(TouchPhase phase, float x, float y, int finger = 0)
    {
        Input.AddFinger(finger, phase, new Vector2(640 + x, 360 + y));
        Frames(1);
    }

    protected static void TapAt(float x, float y)
    {
        Finger(TouchPhase.Began, x, y);
        Finger(TouchPhase.Ended, x, y);
    }

    /// <summary>Step by step, as a hand would.</summary>
    protected static void Drag(Vector2 from, Vector2 to, int steps = 10, bool lifts = true)
    {
        Finger(TouchPhase.Began, from.X, from.Y);
        for (var i = 1; i <= steps; i++)
        {
            var at = from + (to - from) * (i / (float)steps);
            Finger(TouchPhase.Moved, at.X, at.Y);
        }
        if (lifts)
        {
            Finger(TouchPhase.Ended, to.X, to.Y);
        }
    }
}
