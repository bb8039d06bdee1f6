using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>
/// A tool that paints or wipes a <see cref="WorldDrawController"/> while it is carried over it. On the canvas itself it wipes everything
/// when it is triggered.
/// </summary>
public class WorldDrawBehaviour : WorldObjectBehavior, ICharacterNotification
{
    /// <summary>The tag of the canvas, for a tool.</summary>
    [Authored]
    private string _canvasWorldObjectTag = eWorldObjectTag.NONE;

    [Authored]
    private bool _isEraser;

    [Authored]
    private Transform _rayOriginTransform;

    /// <summary>The shape of the brush; without one, the canvas chooses one of its own.</summary>
    [Authored]
    private Texture _brushTexture;

    /// <inheritdoc cref="WorldDrawController.SetBrush"/>
    [Authored]
    private float _brushSize = 1;

    [Authored]
    private Gradient _splashColor = new();

    [Authored]
    private Gradient _mainParticleColor = new();

    /// <summary>Metres between two prints.</summary>
    [Authored]
    private float _drawDistance = 0.1f;

    [Authored]
    private Vector3 _drawRayDirection = Vector3.Down;

    /// <summary>After so many painted metres, other behaviours are triggered.</summary>
    [Authored]
    private float _distanceReachedToTrigger = 4;

    [Authored]
    private WorldObjectBehavior _triggerWhenDistanceReached;

    [Authored]
    private bool _isCanvas;

    [Authored]
    private bool _resetControllerOnTrigger;

    [Authored]
    private bool _deleteDrawTexture = true;

    [Authored]
    private bool _resetBrush = true;

    /// <inheritdoc cref="WorldDrawController.DrawDebugTexture"/>
    [Authored]
    private bool _drawDebugTexture;

    private WorldDrawController _worldDrawController;
    private bool _checkDistance;
    private float _currentDistance;
    private Vector3 _previousDrawPosition;

    private bool CanDraw => !_isCanvas && Alive(_worldDrawController) && Alive(_rayOriginTransform);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (_isCanvas)
        {
            _worldDrawController = CurrentWorldObject?.GetController<WorldDrawController>();
        }
        else
        {
            FindCanvas();
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        FindCanvas();
        SetDrawBrush();
        Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
        AtEnd(() => Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this));
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        _checkDistance = false;
        if (CanDraw)
        {
            _worldDrawController.SetActive(false, createOrDeleteDrawTexture: false);
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (CanDraw && _worldDrawController.IsActive)
        {
            if (CheckDistanceAndSetDrawPosition())
            {
                DrawAtPosition();
            }
        }
        else if (!CanDraw && _checkDistance && Alive(_rayOriginTransform))
        {
            CheckDistanceAndSetDrawPosition();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_isCanvas && _resetControllerOnTrigger)
        {
            IfAlive(_worldDrawController)?.ResetController(_deleteDrawTexture, _resetBrush);
        }
        if (_isCanvas && _drawDebugTexture)
        {
            IfAlive(_worldDrawController)?.DrawDebugTexture();
        }
    }

    /// <summary>The tool may belong to the new pup.</summary>
    public void OnCurrentCharacterChanged(Character newCharacter)
    {
        if (IfAlive(newCharacter)?.GetCharacterController<BasePickupController>()?.PickupTarget is { } carried && carried == CurrentWorldObject)
        {
            SetDrawBrush();
        }
    }

    // Tools may be there before their canvas.
    private void FindCanvas()
    {
        if (!_isCanvas && !Alive(_worldDrawController) && _canvasWorldObjectTag != eWorldObjectTag.NONE)
        {
            _worldDrawController = IfAlive(WorldObjectService.GetFirstWorldObjectWithTag(_canvasWorldObjectTag))?.GetController<WorldDrawController>();
        }
    }

    private void SetDrawBrush()
    {
        _checkDistance = _distanceReachedToTrigger > 0 && Alive(_triggerWhenDistanceReached);
        _currentDistance = 0;
        _previousDrawPosition = IfAlive(_rayOriginTransform)?.Position ?? Vector3.Zero;
        if (CanDraw)
        {
            _worldDrawController.SetActive(true, createOrDeleteDrawTexture: true);
            _worldDrawController.SetBrush(_brushTexture, _isEraser, _brushSize, _splashColor, _mainParticleColor);
            DrawAtPosition();
        }
    }

    private bool CheckDistanceAndSetDrawPosition()
    {
        var moved = Vector3.Distance(_previousDrawPosition, _rayOriginTransform.Position);
        if (moved < _drawDistance)
        {
            return false;
        }
        if (_checkDistance && (_currentDistance += moved) > _distanceReachedToTrigger)
        {
            _triggerWhenDistanceReached.TriggerBehavior();
            _checkDistance = false;
        }
        _previousDrawPosition = _rayOriginTransform.Position;
        return true;
    }

    private void DrawAtPosition() => _worldDrawController.DrawAtPosition(_previousDrawPosition, _drawRayDirection);
}
