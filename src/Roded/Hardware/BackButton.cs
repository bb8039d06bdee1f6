using System;
using Engine.Device;
using Engine.Objects;

namespace Roded.Hardware;

/// <summary>Leads back to where one came from: Escape on a keyboard.</summary>
public class BackButton : SceneComponent, IButton
{
    public event Action Pressed;
    public event Action Released;

    public bool IsEnabled { get; set; } = true;

    public static IButton Create() => new SceneObject("BackButton").AddComponent<BackButton>();

    public void Press()
    {
        if (IsEnabled)
        {
            Guard.Raise(Pressed);
        }
    }

    public void Release()
    {
        if (IsEnabled)
        {
            Guard.Raise(Released);
        }
    }

    protected override void OnFrame()
    {
        if (Input.WasPressed(Key.Escape))
        {
            Press();
        }
        if (Input.WasReleased(Key.Escape))
        {
            Release();
        }
    }
}
