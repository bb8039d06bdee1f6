using Engine.Objects;
using Engine.Screen;
using Roded.Cameras;

namespace Roded;

public enum CameraLayer
{
    Main = 0,
    GUI = 1,
}

/// <summary>Lets a canvas be seen by the game's or by the interface's camera.</summary>
public class CanvasCameraGetter : SceneComponent
{
    [Authored]
    private Canvas _canvas;

    [Authored]
    private CameraLayer _layer;

    protected override void OnCreated()
    {
        if (Alive(_canvas))
        {
            _canvas.Camera = _layer switch
            {
                CameraLayer.Main => CameraManager.Instance?.MainCamera,
                CameraLayer.GUI => CameraManager.Instance?.GUICamera,
                _ => null,
            };
        }
    }
}
