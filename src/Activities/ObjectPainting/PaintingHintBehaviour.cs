using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets unpainted parts shine, or stops that.</summary>
public class PaintingHintBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool _enableHint = true;

    /// <summary>-1 goes on for ever.</summary>
    [Authored]
    private int _loops = -1;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (CurrentWorldObject?.GetController<ObjectPaintingActivityController>() is not { } painting)
        {
            return;
        }
        if (_enableHint)
        {
            painting.EnableUnpaintedRenderersHint(_loops);
        }
        else
        {
            painting.DisableHint();
        }
    }
}
