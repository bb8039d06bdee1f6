using Engine;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Engine.Screen.Letters;

namespace HoundSquad;

/// <summary>A bell to ring and a door to leave by, made in code: something to touch until the game's own scenes are there.</summary>
internal static class Tryout
{
    public static void Build()
    {
        Scenes.Active = Scenes.CreateEmpty("Tryout");
        var canvas = new SceneObject("Canvas", onCanvas: true).AddComponent<Canvas>().Transform;
        new SceneObject("Events").AddComponent<EventSystem>();
        Add<Bell>("Bell", canvas, new Vector2(0.5f, 0.5f));
        Add<Door>("Door", canvas, new Vector2(0.9f, 0.1f));
    }

    private static void Add<T>(string name, Transform parent, Vector2 place) where T : Button
    {
        var thing = new SceneObject(name, parent, onCanvas: true);
        thing.Transform.Position = Vector2.Scale(place, new Vector2(Window.Width, Window.Height));
        thing.AddComponent<TextGraphic>().Text = name;
        thing.AddComponent<T>();
    }
}

/// <summary>Counts how often it was rung, and remembers it.</summary>
internal sealed class Bell : Button
{
    private const string File = "Bell.txt";

    public int Rings { get; private set; }

    protected override void OnCreated()
    {
        Rings = UserFiles.Read(File) is { } saved ? saved[0] : 0;
        Show();
    }

    public override void OnPointerClicked(PointerEvent pointer)
    {
        Rings++;
        Show();
    }

    protected override void OnAppPauseChanged(bool isPaused) => UserFiles.Write(File, [(byte)Rings]);

    private void Show() => GetComponent<TextGraphic>()!.Text = $"Rung {Rings} times";
}

/// <summary>Ends the game.</summary>
internal sealed class Door : Button
{
    public override void OnPointerClicked(PointerEvent pointer) => App.SendToBackground();
}
