using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Counts the steps of an activity that many things take part in, cheers on the way and finishes it at the last.</summary>
public class WorldObjectProgressionController : WorldObjectBaseController, IValidator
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

    public bool IsProgressionComplete => false;

    /// <summary>Adds steps.</summary>
    public void SetProgressionCounter(int steps)
    {
    }

    public void ResetProgression()
    {
    }

    public Hashtable Serialize() => null;

    public void Deserialize(Hashtable data)
    {
    }

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => null;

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
