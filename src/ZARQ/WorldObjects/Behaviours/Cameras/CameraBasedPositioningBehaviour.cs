using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;

namespace ZARQ.WorldObjects;

/// <summary>Keeps a part at the same place of the picture as another object.</summary>
public class CameraBasedPositioningBehaviour : WorldObjectBehavior
{
    private const string GameplayCameraName = "GameplayCamera";

    [Authored]
    private string _cameraName = GameplayCameraName;

    /// <summary>A child of the other.</summary>
    [Authored]
    private Transform _transformToMove;

    /// <summary>In widths and heights of the picture, and in metres away from the camera.</summary>
    [Authored]
    private Vector3 _viewportOffset;

    [Authored]
    private Transform _baseTransform;

    /// <summary>Which part of the way it makes in a second.</summary>
    [Authored]
    private float _lerpSpeed = 1;

    /// <summary>The part jumps to its place when the object comes into the picture, instead of gliding there.</summary>
    [Authored]
    private bool _forceSetOnVisible = true;

    private Camera _cameraToUse;
    private bool _isActive;

    private bool IsAbleTo => Alive(_cameraToUse) && Alive(_transformToMove) && Alive(_baseTransform);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        _cameraToUse = string.IsNullOrEmpty(_cameraName) ? null : CameraManager.Existing?[_cameraName];
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (_isActive)
        {
            UpdatePosition(_lerpSpeed * deltaTime);
        }
    }

    public override void OnVisible()
    {
        base.OnVisible();
        _isActive = IsAbleTo;
        if (_forceSetOnVisible && IsOnSameState)
        {
            UpdatePosition(1);
        }
    }

    public override void OnHidden()
    {
        base.OnHidden();
        _isActive = false;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        _isActive = IsAbleTo && CurrentWorldObject?.IsVisibleOnScreen(allVisible: true) is true;
    }

    private void UpdatePosition(float share)
    {
        if (IsAbleTo)
        {
            var place = _baseTransform.ToLocal(_cameraToUse.ViewportToWorld(_cameraToUse.WorldToViewport(_baseTransform.Position) + _viewportOffset));
            _transformToMove.LocalPosition = Vector3.Lerp(_transformToMove.LocalPosition, place, share);
        }
    }
}
