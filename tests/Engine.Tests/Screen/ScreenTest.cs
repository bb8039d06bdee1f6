// Says it itself, because the tests of the framework compile this file too and have nullable annotations off.
#nullable enable
using System;
using System.IO;
using System.Reflection;
using Engine.Assets;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;

namespace Engine.Tests.Screen;

/// <summary>An empty canvas over a window of 1280 x 720 pixels, one unit a pixel, with the game's own letters.</summary>
public abstract class ScreenTest : EngineTest
{
    protected ScreenTest(params Assembly[] assemblies) : base(assemblies)
    {
        Directory.CreateDirectory(Path.Combine(ContentRoot, "Fonts"));
        File.Copy(Path.Combine(AppContext.BaseDirectory, "Hound.font"), Path.Combine(ContentRoot, "Fonts", "Hound.font"));
        ContentFiles.Forget();
        Canvas = new SceneObject("Canvas", onCanvas: true).AddComponent<Canvas>();
        Events = Make<EventSystem>("Events");
        Frames(1);
    }

    protected Canvas Canvas { get; }

    protected EventSystem Events { get; }

    /// <summary>Something with a size, in the middle of its parent until it is moved.</summary>
    protected T Put<T>(string name, Transform parent, float width, float height, float x = 0, float y = 0) where T : SceneComponent
    {
        var thing = new SceneObject(name, parent);
        var place = (RectTransform)thing.Transform;
        (place.SizeDelta, place.AnchoredPosition) = (new Vector2(width, height), new Vector2(x, y));
        return thing.AddComponent<T>();
    }

    /// <summary>A finger on the screen, one step a frame.</summary>
    protected static void Touch(TouchPhase phase, Transform at, float dx = 0, float dy = 0)
    {
        Input.AddFinger(7, phase, (Vector2)at.Position + new Vector2(dx, dy));
        Frames(1);
    }

    protected static void Tap(Transform at)
    {
        Touch(TouchPhase.Began, at);
        Touch(TouchPhase.Ended, at);
    }

    protected static void Press(Key key)
    {
        Input.SetKey(key, true);
        Frames(1);
        Input.SetKey(key, false);
        Frames(1);
    }
}
