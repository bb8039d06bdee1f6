using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Animation;

/// <summary>A point of a state's round that somebody may wait for.</summary>
public sealed class ProgressionCallbackData
{
    public string m_CallBackID = "";

    /// <summary>0 to 1.</summary>
    public float m_ThresholdRatio;

    /// <summary>Triggers once each time the state is entered.</summary>
    public bool m_TriggerOnce = true;

    internal bool HasTriggered { get; set; }
}

/// <summary>Tells the game when a state begins, ends or has come to a certain point.</summary>
public class AnimationStateBehaviour : LoopableStateBehaviour, IDisposable
{
    [Authored]
    private string m_StateID = "";

    [Authored]
    private List<ProgressionCallbackData> m_ProgressionCallbackDatas = [];

    private Action<string> _stateEntered;
    private Action<string> _stateExited;
    private Action<string, string, float> _progressionReached;

    /// <summary>Raised with the id of the state.</summary>
    public new event Action<string> OnStateEntered { add => Handlers.AddOnce(ref _stateEntered, value); remove => _stateEntered -= value; }

    /// <inheritdoc cref="OnStateEntered"/>
    public new event Action<string> OnStateExited { add => Handlers.AddOnce(ref _stateExited, value); remove => _stateExited -= value; }

    /// <summary>With the state's id, the point's, and the time in rounds.</summary>
    public event Action<string, string, float> OnProgressionReached { add => Handlers.AddOnce(ref _progressionReached, value); remove => _progressionReached -= value; }

    /// <summary>The name of the state in the game's code.</summary>
    public string StateID => m_StateID;

    public bool HasCallback(string callbackID) => m_ProgressionCallbackDatas.Exists(data => data.m_CallBackID == callbackID);

    /// <summary>Removes all handlers.</summary>
    public virtual void Dispose()
    {
        _stateEntered = _stateExited = null;
        _progressionReached = null;
    }

    protected override void Enter(Animator animator, AnimatorStateInfo state)
    {
        base.Enter(animator, state);
        m_LastNormalizedTime = 0;
        m_ProgressionCallbackDatas.ForEach(static data => data.HasTriggered = false);
        Guard.Raise(_stateEntered, m_StateID);
    }

    protected override void Update(Animator animator, AnimatorStateInfo state)
    {
        base.Update(animator, state);
        // A point near the end of a round may be passed only when the next one has begun.
        var round = m_LoopReachedThisUpdate ? m_LoopCount - 1 : state.IsLooping ? m_LoopCount : 0;
        for (var i = 0; _progressionReached is not null && i < m_ProgressionCallbackDatas.Count; i++)
        {
            var data = m_ProgressionCallbackDatas[i];
            if (state.NormalizedTime >= data.m_ThresholdRatio + round && !(data.m_TriggerOnce && data.HasTriggered))
            {
                // Set before the call, as a handler may enter the state again.
                data.HasTriggered = true;
                _progressionReached.Invoke(m_StateID, data.m_CallBackID, state.NormalizedTime);
            }
        }
    }

    protected override void Exit(Animator animator, AnimatorStateInfo state) => Guard.Raise(_stateExited, m_StateID);
}
