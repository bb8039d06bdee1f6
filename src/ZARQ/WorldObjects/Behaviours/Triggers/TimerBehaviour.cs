using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Frame;
using Engine.Objects;
using ZARQ.Ftux;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Ends the state or triggers other behaviours after a time. The time left can be saved.</summary>
public class TimerBehaviour : SelfTriggeringBehavior, ISerializable, IForgetful
{
    /// <summary>The placeholder is the name of the scene object.</summary>
    public const string SavedTimer = "SavedTimer_{0}";

    [Authored]
    protected bool _isWorldResetTimer;

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_TimerDuration = 1;

    [Authored]
    protected bool m_OverrideTimerDurationForLowEnd;

    [Authored]
    protected float m_LowEndTimerDuration = 2.5f;

    [Authored]
    protected bool m_ForceEndCurrentState = true;

    [Authored]
    protected bool _triggerIfOnSameState;

    /// <summary>Counts only when the object came from this state.</summary>
    [Authored]
    protected string _previousStateIDToTrigger = "";

    [Authored]
    protected List<WorldObjectBehavior> m_BehavioursToTriggerOnTimerDone = [];

    [Authored]
    protected bool m_RepeatTimer;

    [Authored]
    protected bool _continueTimerIfStarted;

    /// <summary>
    /// The timer ends only while the object is out of the picture and no lesson runs, so that a repaired thing doesn't break
    /// before the player's eyes.
    /// </summary>
    [Authored]
    protected bool m_WaitsUnseen;

    private Remoteness _remoteness;
    private ManualUpdateTimer _timer;
    private float _timerDuration;
    private Action _timerDone;
    private string _saveKey;

    public TimerBehaviour() => m_TriggerOnActivate = true;

    /// <summary>Each time that the time is up, before anything else happens.</summary>
    public event Action TimerDoneEvent { add => Handlers.AddOnce(ref _timerDone, value); remove => _timerDone -= value; }

    /// <summary>The remaining time is saved.</summary>
    public bool IsWorldResetTimer => _isWorldResetTimer;

    bool IForgetful.BeginsAnew => !IsWorldResetTimer;

    public override bool OnlyPassesTime => true;

    private bool IsRunning => _timer is { IsStarted: true, IsDone: false };

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (_timer is not null)
        {
            return;
        }
        if (m_OverrideTimerDurationForLowEnd && BenchmarkService.IsLowTierDevice)
        {
            m_TimerDuration = m_LowEndTimerDuration;
        }
        _timerDuration = m_TimerDuration;
        _saveKey = ChooseSaveKey(context);
        _timer = new ManualUpdateTimer(m_TimerDuration) { OnDone = OnTimerDone, IsHandlingPauseManager = true };
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        // The thing's area is going: Dispose keeps the time that is left.
        if (!IsLeaving)
        {
            _timer.Stop();
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_WaitsUnseen || _timer.TimeLeft > deltaTime || (!Lessons.IsInProgress && CurrentWorldObject is { } thing && _remoteness.IsUnseen(thing)))
        {
            _timer.UpdateTimer(deltaTime);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_continueTimerIfStarted && IsRunning)
        {
            return;
        }
        _timer.Stop();
        var duration = _timerDuration;
        _timerDuration = m_TimerDuration;
        if (_isWorldResetTimer)
        {
            // The time that was left is being used up now.
            CurrentWorldObject?.SaveState();
        }
        _timer.Start(duration);
    }

    public override void Dispose()
    {
        if (IsRunning)
        {
            _timerDuration = m_TimerDuration;
            if (_isWorldResetTimer)
            {
                m_Context.SaveWorldObject();
            }
        }
        if (_timer is not null)
        {
            _timer.Stop();
            _timer.OnDone = null;
        }
        _timerDone = null;
        base.Dispose();
    }

    public virtual Hashtable Serialize()
    {
        if (!IsRunning)
        {
            return [];
        }
        _timerDuration = _timer.TimeLeft;
        return new Hashtable { [_saveKey] = _timerDuration };
    }

    public virtual void Deserialize(Hashtable data)
    {
        if (data[_saveKey] is float left)
        {
            _timerDuration = left;
            if (IsRunning)
            {
                _timer.Start(left);
            }
        }
    }

    // The second and later ones of the same object number theirs.
    private string ChooseSaveKey(WorldObjectContext context)
    {
        var key = string.Format(CultureInfo.InvariantCulture, SavedTimer, SceneObject.Name);
        var before = _isWorldResetTimer && Alive(context)
            ? context.GetBehaviours<TimerBehaviour>().Distinct().TakeWhile(other => other != this).Count(other => other._isWorldResetTimer && other.SceneObject.Name == SceneObject.Name)
            : 0;
        return before == 0 ? key : $"{key}_{before + 1}";
    }

    private void OnTimerDone()
    {
        m_IsBehaviourActive = false;
        Guard.Raise(_timerDone);
        var isWanted = (!_triggerIfOnSameState || IsOnSameState)
            && (string.IsNullOrEmpty(_previousStateIDToTrigger) || IfAlive(m_Context)?.PreviousState?.StateId == _previousStateIDToTrigger);
        if (isWanted)
        {
            TriggerAll(m_BehavioursToTriggerOnTimerDone);
        }
        // What it has triggered may have ended the state.
        if (m_RepeatTimer && IsOn)
        {
            _timer.Start(_timerDuration);
        }
        if (isWanted && m_ForceEndCurrentState)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
