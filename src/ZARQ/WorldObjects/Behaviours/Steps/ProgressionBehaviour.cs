using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>A step of an activity that consists of many things.</summary>
public class ProgressionBehaviour : SelfTriggeringBehavior, ISpeaker
{
    [Authored]
    protected WorldObjectProgressionController _progressionController;

    /// <summary>Counts from the beginning instead.</summary>
    [Authored]
    protected bool _restartProgression;

    [Authored]
    protected int _progressionValue;

    [Authored]
    protected string _voOnProgressionStep = "NONE";

    [Authored]
    protected WorldObjectBehavior _behaviourTriggerOnStep;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (IsLeaving || !Alive(_progressionController))
        {
            return;
        }
        if (_restartProgression)
        {
            _progressionController.ResetProgression();
            return;
        }
        _progressionController.SetProgressionCounter(_progressionValue);
        if (_progressionController.IsProgressionComplete)
        {
            return;
        }
        if (_voOnProgressionStep != eVoiceOverData.NONE)
        {
            VOController.PlayVoiceOver(_voOnProgressionStep);
        }
        IfAlive(_behaviourTriggerOnStep)?.TriggerBehavior();
    }
}
