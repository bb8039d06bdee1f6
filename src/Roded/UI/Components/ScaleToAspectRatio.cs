using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;

namespace Roded.UI.Components;

/// <summary>Larger on wider screens than the one it was made for, and smaller on narrower ones.</summary>
public sealed class ScaleToAspectRatio : SceneComponent
{
    [Authored]
    private Vector2 _defaultResolution = new(1024, 768);

    protected override void OnCreated()
    {
        if (CameraManager.Instance?.GUICamera is { } camera)
        {
            Transform.LocalScale *= 1 - (_defaultResolution.X / _defaultResolution.Y - camera.Aspect);
        }
    }
}
