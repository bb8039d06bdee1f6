using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Cameras;

namespace Roded.Flow;

/// <summary>Lets a view's canvas fill what its camera sees, the interface's unless it has one of its own, at the depth where the flow puts the view.</summary>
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
