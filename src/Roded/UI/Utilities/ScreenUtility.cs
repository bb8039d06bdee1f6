using System;
using Engine.Frame;
using Engine.Numbers;
using Roded.Cameras;

namespace Roded.UI.Utilities;

/// <summary>How much of the interface's space the screen shows, with its middle at zero.</summary>
public static class ScreenUtility
{
    private static float s_screenHeight = -1;
    private static float s_screenWidth = -1;

    public static float ScreenHeight => Read(ref s_screenHeight);

    public static float ScreenWidth => Read(ref s_screenWidth);

    public static float HalfScreenHeight => ScreenHeight / 2;

    public static float HalfScreenWidth => ScreenWidth / 2;

    public static bool IsPointOnScreen(Vector3 point, float edgeBuffer)
        => MathF.Abs(point.X) <= HalfScreenWidth + edgeBuffer && MathF.Abs(point.Y) <= HalfScreenHeight + edgeBuffer;

    public static void UpdateDimensions()
    {
        if (CameraManager.Instance?.GUICamera is { } camera)
        {
            s_screenHeight = 2 * camera.OrthographicSize;
            s_screenWidth = camera.Aspect * s_screenHeight;
        }
    }

    // A window can be pulled to another size at any time.
    private static float Read(ref float field)
    {
        UpdateDimensions();
        return field;
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => s_screenHeight = s_screenWidth = -1;
}
