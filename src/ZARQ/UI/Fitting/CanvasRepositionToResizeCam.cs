using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.UI.Utilities;

namespace ZARQ.UI.Fitting;

/// <summary>Moves something on a canvas from one place to another as the screen becomes wider.</summary>
public sealed class CanvasRepositionToResizeCam : SceneComponent
{
    [Authored]
    private RectTransform _repositionable;

    [Authored]
    private ClampMode _clampMode;

    // Width and height, such as 4 and 3.

    [Authored]
    private Vector2 _aspectMin;

    [Authored]
    private Vector2 _aspectMax;

    [Authored]
    private Vector2 _anchoredPositionMin;

    [Authored]
    private Vector2 _anchoredPositionMax;

    public enum ClampMode
    {
        AllAspects = 0,
        ClampToMinOnly = 1,
        ClampToMaxOnly = 2,
    }

    public void Reposition(float aspect)
    {
        var mode = _clampMode switch
        {
            ClampMode.AllAspects => AspectRatioTransform.Transformer.ClampMode.AllAspects,
            ClampMode.ClampToMinOnly => AspectRatioTransform.Transformer.ClampMode.ClampToMinOnly,
            _ => AspectRatioTransform.Transformer.ClampMode.ClampToMaxOnly,
        };
        if (Alive(_repositionable) && AspectRatioTransform.GetRatio(mode, _aspectMin, _aspectMax, aspect) is { } ratio)
        {
            _repositionable.AnchoredPosition = _anchoredPositionMin + (_anchoredPositionMax - _anchoredPositionMin) * ratio;
        }
    }

    protected override void OnCreated()
    {
        if (CameraManager.Instance?.GUICamera is { } camera)
        {
            Reposition(camera.Aspect);
        }
    }
}
