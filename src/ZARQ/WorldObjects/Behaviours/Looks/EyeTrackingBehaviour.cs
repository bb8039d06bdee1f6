using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the eyes of its object look after the pup, or rest.</summary>
public class EyeTrackingBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool _enableEyeTracking = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<CharacterBasedEyeTrackingController>()?.EnableTracking(_enableEyeTracking);
    }
}
