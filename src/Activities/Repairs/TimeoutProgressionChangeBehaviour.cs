using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Makes the next part of an activity with the wheel harder or easier.</summary>
public class TimeoutProgressionChangeBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected FerrisWheelFixableGameplayBehaviour _timeoutProgressionBehaviour;

    [Authored]
    protected List<FerrisWheelFixableGameplayBehaviour.FerrisWheelTimeoutData> _timeoutProgressionData = [];

    /// <summary>Seconds at full speed; below 0 they stay as they were.</summary>
    [Authored]
    protected float _stayInMaxTapTime = -1;

    [Authored]
    protected TimelineAsset _gameplayTimeline;

    /// <summary>The five below count too.</summary>
    [Authored]
    protected bool _setCurveChangeVariables;

    [Authored]
    protected bool _adjustCurveOnTime;

    [Authored]
    protected bool _adjustCurveOnTrigger;

    [Authored]
    protected float _curveAdjustOnTime = -0.35f;

    [Authored]
    protected float _curveAdjustOnTrigger = 0.2f;

    [Authored]
    protected bool _setToMaxRatioOnTrigger;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (IfAlive(_timeoutProgressionBehaviour) is not { } target)
        {
            return;
        }
        target.TimeoutProgressionData.Clear();
        target.TimeoutProgressionData.AddRange(_timeoutProgressionData);
        if (_stayInMaxTapTime >= 0)
        {
            target.HighSpeedDuration = _stayInMaxTapTime;
        }
        if (Alive(_gameplayTimeline) && target is ProjectilePushFixableBehaviour pushed && Alive(pushed.VisualChangeTimeline))
        {
            pushed.VisualChangeTimeline.Asset = _gameplayTimeline;
        }
        if (_setCurveChangeVariables)
        {
            target.AdjustCurveRatioOverTime = _adjustCurveOnTime;
            target.AdjustCurveRatioOnTrigger = _adjustCurveOnTrigger;
            target.CurveRatioChangePerSecond = _curveAdjustOnTime;
            target.CurveRatioIncreasePerTrigger = _curveAdjustOnTrigger;
            target.SetToMaxRatioOnTrigger = _setToMaxRatioOnTrigger;
        }
    }
}
