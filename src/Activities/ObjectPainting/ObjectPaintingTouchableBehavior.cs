using Engine.Drawing;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Touches;

namespace ZARQ.WorldObjects;

/// <summary>While its state lasts, each part of the object that is tapped gets the chosen colour.</summary>
public class ObjectPaintingTouchableBehavior : WorldObjectTouchableBehavior
{
    public const float CHARACTER_HIDE_ALPHA_VALUE = 0.2f;

    private const string CancelState = "CancelState";

    [Authored]
    private int _layerMaskTouch = -1;

    /// <summary>A pup that stands before it turns to glass.</summary>
    [Authored]
    private bool _hideCharacterOnActivate;

    /// <summary>Whether the pup is shown. The end of the state restores that.</summary>
    [Authored]
    private bool _showCharacterOnActivate;

    [Authored]
    private float _rayCastDistance = 30;

    [Authored]
    private WorldObjectBehavior _behaviorOnPainted;

    private ObjectPaintingActivityController _paintingActivityController;
    private Character _hiddenCharacter;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        _paintingActivityController = CurrentWorldObject?.GetController<ObjectPaintingActivityController>();
    }

    public override void Dispose()
    {
        ShowCharacter(snap: true);
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (_hideCharacterOnActivate)
        {
            _hiddenCharacter = Pup;
            IfAlive(_hiddenCharacter)?.TryHideCharacter(CHARACTER_HIDE_ALPHA_VALUE, snap: false);
        }
        if (_showCharacterOnActivate)
        {
            AtEnd(() => ShowCharacter(snap: false));
        }
        if (IfAlive(_paintingActivityController) is { } painting)
        {
            painting.OnCancelPressed += OnCancelFired;
            painting.OnCheckmarkPressed += OnCheckmarkFired;
            painting.StartColoringMode();
            AtEnd(() =>
            {
                painting.OnCancelPressed -= OnCancelFired;
                painting.OnCheckmarkPressed -= OnCheckmarkFired;
                painting.EndColoringMode();
            });
        }
    }

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        if (IfAlive(_paintingActivityController)?.GameCamera is not { } camera || CurrentWorldObject?.WorldObjectTouchReceiver is not { } receiver
            || !Queries.Ray(camera.ScreenToRay(receiver.TouchEvent.Position), out var hit, _rayCastDistance, _layerMaskTouch))
        {
            return;
        }
        var area = IfAlive(hit.Collider.GetComponent<AttachedMeshAuxiliaryTouchable>()?.AttachedRenderer) ?? hit.Collider.GetComponent<Renderer>();
        if (Alive(area))
        {
            _paintingActivityController.ColorPiece(area, hit.Point);
            IfAlive(_behaviorOnPainted)?.TriggerBehavior();
        }
    }

    private void ShowCharacter(bool snap)
    {
        IfAlive(_hiddenCharacter)?.TryShowCharacter(1, snap);
        _hiddenCharacter = null;
    }

    private void OnCancelFired() => CurrentWorldObject?.Context?.SetState(CancelState);

    private void OnCheckmarkFired() => CurrentWorldObject?.ForceEndCurrentState();
}
