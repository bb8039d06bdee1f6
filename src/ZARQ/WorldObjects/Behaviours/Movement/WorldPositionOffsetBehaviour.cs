using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Keeps one part at the same distance from another, however that one turns.</summary>
public class WorldPositionOffsetBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool _triggerEveryUpdate = true;

    [Authored, Needed]
    protected Transform _transformToOffset;

    [Authored, Needed]
    protected Transform _transformToOffsetFrom;

    /// <summary>Keeps the distance that the two objects have when the state begins.</summary>
    [Authored]
    protected bool _useStartingOffset;

    [Authored]
    protected Vector3 _startingOffset;

    [Authored]
    protected bool _resetRotationEveryUpdate;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (_useStartingOffset)
        {
            _startingOffset = _transformToOffset.Position - _transformToOffsetFrom.Position;
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (_triggerEveryUpdate)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        _transformToOffset.Position = _transformToOffsetFrom.Position + _startingOffset;
        if (_resetRotationEveryUpdate)
        {
            _transformToOffset.Rotation = Quaternion.Identity;
        }
    }
}
