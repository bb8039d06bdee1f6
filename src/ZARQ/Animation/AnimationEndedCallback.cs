using System;
using System.Collections.Generic;
using Roded.Debugging;

namespace ZARQ.Animation;

/// <summary>Tells once that a state has ended.</summary>
public sealed class AnimationEndedCallback : AnimationSlot, IDisposable
{
    public string m_CallbackStateID = "";

    /// <summary>The weights of the layers afterwards.</summary>
    public List<AnimationLayerWeightData> m_LayerWeights = [];

    private Action _callback;
    private AnimationStateBehaviour _state;

    protected override bool IsConfigured => !string.IsNullOrEmpty(m_CallbackStateID);

    /// <summary>Sets the callback, unless another one is still waiting.</summary>
    public void SetCallback(Action callback)
    {
        if (callback is null || _callback is not null || !Alive(m_Animator) || !IsConfigured)
        {
            return;
        }
        _state = FindState(m_CallbackStateID, static _ => true);
        if (_state is null)
        {
            Devorni.LogWarningFormat("Animation", "Callback {0} not found", m_CallbackStateID);
            return;
        }
        _callback = callback;
        _state.OnStateExited += OnExited;
    }

    public void ClearCallback()
    {
        _callback = null;
        StopListening();
    }

    public void Dispose() => ClearCallback();

    private void OnExited(string stateID)
    {
        StopListening();
        if (Alive(m_Animator))
        {
            Weigh(m_LayerWeights);
        }
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
    }

    private void StopListening()
    {
        if (_state is not null)
        {
            _state.OnStateExited -= OnExited;
            _state = null;
        }
    }
}
