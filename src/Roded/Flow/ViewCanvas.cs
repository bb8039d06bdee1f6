using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Cameras;

namespace Roded.Flow;

/// <summary>Makes a view's canvas fill the picture of its camera, at the depth that the flow gives to the view. The camera is that of the interface unless the view has its own.</summary>
public sealed class ViewCanvas : SceneComponent
{
    private Canvas _canvas;
    private Vector2 _size;

    protected override void OnCreated()
    {
        _canvas = GetComponent<Canvas>();
        _canvas.Mode = CanvasMode.World;
        // Where the window was, until it became part of the world.
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalScale = Vector3.One;
        Fit();
    }

    protected override void OnFrame() => Fit();

    private void Fit()
    {
        if ((IfAlive(_canvas.Camera) ?? CameraManager.Instance?.GUICamera) is not { } camera)
        {
            return;
        }
        if (!Alive(_canvas.Camera))
        {
            _canvas.Camera = camera;
        }
        var size = new Vector2(camera.OrthographicSize * 2 * camera.Aspect, camera.OrthographicSize * 2);
        if (!size.Equals(_size))
        {
            _size = ((RectTransform)Transform).SizeDelta = size;
        }
    }
}
