using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>While its state lasts, a finger puts small things onto the object.</summary>
public class StampBehaviour : WorldObjectTouchableBehavior
{
    /// <summary>The object's own when there is none.</summary>
    [Authored]
    private StampController m_StampController;

    /// <inheritdoc cref="m_StampController"/>
    [Authored]
    private StampBrushesController m_StampBrushesController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        FindOwn(ref m_StampController);
        FindOwn(ref m_StampBrushesController);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_StampController)?.SetActive(true);
        IfAlive(m_StampBrushesController)?.TryAutoSelect();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(m_StampController)?.SetActive(false);
    }

    public override void OnTouchBegan()
    {
        base.OnTouchBegan();
        IfAlive(m_StampController)?.Stamp();
    }

    public override void OnTouchMoved()
    {
        base.OnTouchMoved();
        IfAlive(m_StampController)?.TouchMoveStamp();
    }
}

/// <summary>Removes all small things from the object.</summary>
public class StampResetBehaviour : WorldObjectBehavior
{
    [Authored]
    private StampController m_StampController;

    [Authored]
    private StampBrushesController m_StampBrushesController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        FindOwn(ref m_StampController);
        FindOwn(ref m_StampBrushesController);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_StampController)?.ResetController(nullifyBrush: true);
        IfAlive(m_StampBrushesController)?.ResetController();
    }
}
