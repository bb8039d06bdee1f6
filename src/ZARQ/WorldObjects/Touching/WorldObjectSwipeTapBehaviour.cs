using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>Tells swipes over its object from taps on parts of it; activities fill in what they do.</summary>
public class WorldObjectSwipeTapBehaviour : WorldObjectTouchableBehavior
{
    /// <summary>Shares of the screen.</summary>
    public const float MOVE_TRIGGER_SCREEN_RATIO = 0.1f;
    public const float SWIPE_TRIGGER_SCREEN_RATIO = 0.05f;
    public const float RAYCAST_DISTANCE = 30;

    /// <summary>The town's camera when there is none.</summary>
    [Authored]
    protected Camera m_TapDetectionCam;

    [Authored]
    protected int m_TapDetectionColliderMask;

    /// <summary>Else up and down.</summary>
    [Authored]
    protected bool m_CheckHorizontalSwipes = true;

    [Authored]
    protected List<BoxCollider> m_TappableTouchColliders = [];

    /// <summary>Pixels along the swipe since it was last reported.</summary>
    protected float m_MoveDistance;

    protected virtual void OnSwiped(bool isPositive) => m_MoveDistance = 0;

    protected virtual void OnTappableColliderTapped(int index)
    {
    }
}
