using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>While its state lasts, a finger draws on the object.</summary>
public class DrawBehaviour : WorldObjectTouchableBehavior
{
    /// <summary>The object's own when there is none.</summary>
    [Authored]
    private DrawController m_DrawController;

    /// <inheritdoc cref="m_DrawController"/>
    [Authored]
    private DrawBrushesController m_DrawBrushesController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        FindOwn(ref m_DrawController);
        FindOwn(ref m_DrawBrushesController);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_DrawController)?.SetActive(true, createOrDeleteDrawTexture: true);
        IfAlive(m_DrawBrushesController)?.TryAutoSelect();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(m_DrawController)?.SetActive(false, createOrDeleteDrawTexture: false);
    }

    public override void OnTouchBegan()
    {
        base.OnTouchBegan();
        IfAlive(m_DrawController)?.DrawOnTouch();
    }

    public override void OnTouchMoved()
    {
        base.OnTouchMoved();
        IfAlive(m_DrawController)?.DrawOnTouch();
    }
}

/// <summary>Wipes the drawing on the object, and lays the brush down.</summary>
public class DrawResetBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_DeleteDrawTexture = true;

    [Authored]
    private DrawController m_DrawController;

    [Authored]
    private DrawBrushesController m_DrawBrushesController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        FindOwn(ref m_DrawController);
        FindOwn(ref m_DrawBrushesController);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_DrawBrushesController)?.ResetController();
        IfAlive(m_DrawController)?.ResetController(m_DeleteDrawTexture, resetBrush: true);
    }
}
