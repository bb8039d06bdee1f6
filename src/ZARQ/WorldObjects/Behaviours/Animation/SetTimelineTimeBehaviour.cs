using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Holds a timeline at one moment.</summary>
public class SetTimelineTimeBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private TimelinePlayer _timeline;

    /// <summary>A share of the length of the timeline.</summary>
    [Authored]
    private float _forceRatio;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Alive(_timeline))
        {
            _timeline.Pause();
            _timeline.InitialTime = _timeline.Time = _timeline.Duration * _forceRatio;
            _timeline.Evaluate();
        }
    }
}
