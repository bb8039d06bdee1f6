using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Cameras;

namespace Roded.UI;

/// <summary>Decides through which camera a canvas is seen, how deep it lies there, and whether it takes touches.</summary>
public sealed class ZUICanvas : SceneComponent, IZUIElement
{
    [Authored]
    private CanvasMode _renderModeOnEnable = CanvasMode.World;

    [Authored]
    private Camera _renderCamera;

    private Canvas _canvas;
    private CanvasGroup _canvasGroup;

    /// <summary>True if there is no canvas group.</summary>
    public bool IsTouchable
    {
        get => GetIsTouchable();
        set => SetIsTouchable(value);
    }

    public bool GetIsTouchable() => !Alive(_canvasGroup) || _canvasGroup.BlocksTouches;

    public void SetIsTouchable(bool isTouchable)
    {
        if (Alive(_canvasGroup))
        {
            _canvasGroup.BlocksTouches = isTouchable;
        }
    }

    /// <summary>The canvas's own camera, or else that of the interface.</summary>
    [AliveOrNull]
    public Camera GetCamera() => IfAlive(_renderCamera) ?? CameraManager.Instance?.GUICamera;

    /// <summary>Smaller ones lie nearer.</summary>
    public void SetDepth(float depth)
    {
        var place = Transform.LocalPosition;
        Transform.LocalPosition = new Vector3(place.X, place.Y, depth);
    }

    public void SetRenderMode(CanvasMode mode)
    {
        if (Alive(_canvas))
        {
            _canvas.Mode = mode;
        }
    }

    public void DestroyCamera()
    {
        if (Alive(_renderCamera))
        {
            Destroy(_renderCamera.SceneObject);
        }
    }

    protected override void OnCreated()
    {
        _canvas = GetComponent<Canvas>();
        _canvasGroup = GetComponent<CanvasGroup>();
        if (Alive(_canvas))
        {
            _canvas.Camera = GetCamera();
        }
    }

    protected override void OnEnabled()
    {
        if (Alive(_canvas))
        {
            SetRenderMode(_renderModeOnEnable);
            SetDepth(0);
        }
    }
}
