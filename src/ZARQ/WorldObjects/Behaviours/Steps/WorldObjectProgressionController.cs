using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Extensions;
using ZARQ.Audio;
using ZARQ.EditorTools;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Counts the steps of an activity that consists of many things, cheers on the way and finishes it at the last.</summary>
[EndsActivity]
public class WorldObjectProgressionController : WorldObjectBaseController, ISerializable, IForgetful, ISpeaker
{
    public const string RESPAWN_STATE_ID = "RespawnState";

    public const string SAVE_KEY = "ProgressionCount";

    /// <summary>The things to be done; their number is the total, unless it is given.</summary>
    [Authored]
    protected List<WorldObject> _progressionWorldObjects = [];

    [Authored]
    protected WorldObjectState _stateOnSuccess;

    [Authored]
    protected bool _overrideProgressionCount;

    [Authored]
    protected int _newProgressionCounter;

    [Authored]
    protected WorldObjectBehavior _onDoneBehaviour;

    /// <summary>Starts anew when the player leaves before the end.</summary>
    [Authored]
    protected bool _resetObjectsOnHidden = true;

    [Authored]
    protected bool _sendTelemetryAutomatically = true;

    [Authored]
    protected bool _playSFXDuringProgress;

    [Authored]
    protected int _sfxAfterNumberOfProgression = 3;

    /// <summary>May hold a place for a number, which is then drawn up to the highest.</summary>
    [Authored]
    protected string _numberProgressionSFX;

    [Authored]
    protected int _maxRandomIndex;

    [Authored]
    protected bool _playVODuringProgress;

    [Authored]
    protected float _progressToTrigger;

    [Authored]
    protected string _voToTrigger;

    [Authored]
    protected bool _playVOAtProgressionCount;

    [Authored]
    protected bool _playSFXAtProgressionCount;

    [Authored]
    protected List<VOProgressionTriggers> _vOSAtProgressionCount = [];

    [Authored]
    protected List<SFXProgressionTriggers> _sFXAtProgressionCount = [];

    private int _totalProgression;
    private int _currentProgression;
    private float _progress;
    private bool _isProgressionCompleted;
    private bool _isTelemetryTriggered;
    private bool _isVOTriggered;

    public bool IsProgressionComplete => _isProgressionCompleted;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        _totalProgression = _overrideProgressionCount ? _newProgressionCounter : _progressionWorldObjects.Count;
        _isProgressionCompleted = _isTelemetryTriggered = false;
        StartOver();
    }

    /// <summary>A progression that wasn't completed starts anew when the object has left the picture.</summary>
    public override void OnObjectHidden()
    {
        base.OnObjectHidden();
        if (_isProgressionCompleted || !_resetObjectsOnHidden)
        {
            return;
        }
        foreach (var step in _progressionWorldObjects)
        {
            IfAlive(IfAlive(step)?.Context)?.SetState(RESPAWN_STATE_ID);
        }
        if (_isTelemetryTriggered)
        {
            SendActivityEvent(SandboxActivityGameEvent.eSandboxActivityStatus.ENDED, SandboxActivityGameEvent.eCompleteDetail.EXIT_AREA, (int)(_progress * 100));
        }
        StartOver();
    }

    /// <summary>Adds steps.</summary>
    public void SetProgressionCounter(int steps)
    {
        _currentProgression += steps;
        IfAlive(WorldObject)?.SaveState();
        _progress = (float)_currentProgression / _totalProgression;
        if (!_isTelemetryTriggered)
        {
            SendActivityEvent(SandboxActivityGameEvent.eSandboxActivityStatus.STARTED, SandboxActivityGameEvent.eCompleteDetail.NONE, 0);
        }
        CheerOnTheWay();
        if (_currentProgression >= _totalProgression)
        {
            Complete();
        }
    }

    public void ResetProgression()
    {
        _isProgressionCompleted = _isTelemetryTriggered = false;
        (_currentProgression, _progress) = (0, 0);
        IfAlive(IfAlive(WorldObject)?.WorldObjectData)?.SetActivityCompleted(false);
    }

    // The things to be done begin anew as well.
    bool IForgetful.BeginsAnew => true;

    public Hashtable Serialize() => new() { [SAVE_KEY] = _currentProgression };

    public void Deserialize(Hashtable data)
    {
        _currentProgression = data.GetValue(SAVE_KEY, _currentProgression);
        _isProgressionCompleted = _currentProgression > 0 && _currentProgression >= _totalProgression;
    }

    private void StartOver()
    {
        (_currentProgression, _progress) = (0, 0);
        _isVOTriggered = false;
    }

    private void CheerOnTheWay()
    {
        if (_playSFXDuringProgress && _sfxAfterNumberOfProgression > 0 && _currentProgression % _sfxAfterNumberOfProgression == 0 && !string.IsNullOrEmpty(_numberProgressionSFX))
        {
            PlayOnce(_maxRandomIndex > 0 ? string.Format(_numberProgressionSFX, SharedRandom.Range(1, _maxRandomIndex + 1)) : _numberProgressionSFX);
        }
        if (_playVODuringProgress && !_isVOTriggered && _progress >= _progressToTrigger)
        {
            _isVOTriggered = true;
            VOController.PlayVoiceOver(_voToTrigger);
        }
        if (_playVOAtProgressionCount)
        {
            _vOSAtProgressionCount.FindAll(trigger => trigger.ProgressionCount == _currentProgression).ForEach(static trigger => VOController.PlayVoiceOver(trigger.VoiceoverToPlay));
        }
        if (_playSFXAtProgressionCount)
        {
            _sFXAtProgressionCount.FindAll(trigger => trigger.ProgressionCount == _currentProgression).ForEach(static trigger => PlayOnce(trigger.SFXToPlay));
        }
    }

    private void Complete()
    {
        _isProgressionCompleted = true;
        if (Alive(_stateOnSuccess))
        {
            WorldObject.Context.SetState(_stateOnSuccess);
        }
        IfAlive(WorldObject.WorldObjectData)?.SetActivityCompleted(true);
        SendActivityEvent(SandboxActivityGameEvent.eSandboxActivityStatus.ENDED, SandboxActivityGameEvent.eCompleteDetail.TREATS, 100);
        IfAlive(_onDoneBehaviour)?.TriggerBehavior();
    }

    private void SendActivityEvent(SandboxActivityGameEvent.eSandboxActivityStatus status, SandboxActivityGameEvent.eCompleteDetail detail, int percentScore)
    {
        if (_sendTelemetryAutomatically)
        {
            _isTelemetryTriggered = status == SandboxActivityGameEvent.eSandboxActivityStatus.STARTED;
            SandboxActivityGameEvent.SendEvent(WorldObject.WorldObjectData, status, detail, popupEnabled: false, forceEnd: false, percentScore);
        }
    }

    private static void PlayOnce(string name)
    {
        if (AudioManager.Existing is { } sounds && !sounds.IsSFXPlaying(sounds.FindSFX(name)))
        {
            SFX.Play(name);
        }
    }

    [Serializable]
    public sealed class VOProgressionTriggers
    {
        public int ProgressionCount;
        public string VoiceoverToPlay;
    }

    [Serializable]
    public sealed class SFXProgressionTriggers
    {
        public int ProgressionCount;
        public string SFXToPlay;
    }
}
