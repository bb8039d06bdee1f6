using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a finger pull an object along the surfaces below it.</summary>
public class WorldObjectDraggableBehaviour : WorldObjectTouchableBehavior
{
    public const float RAYCAST_DISTANCE = 30;

    /// <summary>The town's camera when there is none.</summary>
    [Authored]
    protected Camera m_DragCamera;

    [Authored]
    protected int m_DragPositionColliderMask;

    /// <summary>Moves the whole world object.</summary>
    [Authored]
    protected bool m_DragWorldObject = true;

    [Authored]
    protected SceneObject m_DragObject;

    [Authored]
    protected bool m_ResetPositionOnDragEnd;

    [Authored]
    protected bool m_EndStateOnDragEnded;

    [Authored]
    protected string m_TouchSFX = "";

    /// <summary>With the place on the screen, as the other two.</summary>
    public event Action<Vector2> OnTouchBeganAction
    {
        add { }
        remove { }
    }

    public event Action<Vector2> OnMoved
    {
        add { }
        remove { }
    }

    public event Action<Vector2> OnTouchEndedAction
    {
        add { }
        remove { }
    }

    public virtual void SetPosition(Vector3 position)
    {
    }
}
