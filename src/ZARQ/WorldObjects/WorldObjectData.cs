using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>What a world object is as an activity: how others find it, which pups may do it, whether it was done.</summary>
public class WorldObjectData : SceneComponent, ISerializable, IDisposable
{
    public enum eActivityType
    {
        NONE = 0,
        SINGLE_TAP = 1,
        SINGLE_GOAL = 2,
        MULTI_GOAL = 3,
        BRING_ITEM = 4,
        COLLISION = 5,
        CREATIVE = 6,
        HIGH_SCORE = 7,
        TRACK_PIECE = 8,
        FIXABLE = 9,
        RACE = 10,
        MINION = 11,
    }

    public enum eMechanicDetail
    {
        NONE = 0,
        TAP_ON_TIME = 1,
        TAP_TARGET = 2,
        TAP = 3,
        SPIN_WHEEL = 4,
        PUSH_TO_GOAL = 5,
        BRING_TO_GOAL = 6,
    }

    [Serializable]
    public class CustomKeyValueData
    {
        public string Key;
        public string Value;
    }

    public const string TELEMETRY_NAME_KEY = "telemetry_name";
    public const string ACTIVITY_SCORE_RESULT_KEY = "ActivityScoreResult";

    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    protected List<string> m_WorldObjectTags = [];

    [Authored]
    protected string m_TelemetryName = "";

    [Authored]
    protected eActivityType m_ActivityType;

    [Authored]
    protected eMechanicDetail m_MechanicDetail;

    [Authored]
    protected bool m_IsRepeatable;

    [Authored]
    protected List<CustomKeyValueData> m_CachedCustomData = [];

    [Authored]
    protected bool _forceSendWorldObjectTreatCount;

    [Authored]
    protected List<CharacterName> m_AcceptableCharacters = [];

    [Authored]
    protected List<CharacterName> m_UnacceptableCharacters = [];

    public List<string> WorldObjectTags => m_WorldObjectTags;

    /// <summary>The name it is reported under.</summary>
    public string TelemetryName => m_TelemetryName;

    public eActivityType ActivityType => m_ActivityType;

    public eMechanicDetail MechanicDetail => m_MechanicDetail;

    /// <summary>When there are any, only these pups may do it.</summary>
    public List<CharacterName> AcceptableCharacters => m_AcceptableCharacters;

    public List<CharacterName> UnacceptableCharacters => m_UnacceptableCharacters;

    public bool ForceSendWorldObjectTreatCount => _forceSendWorldObjectTreatCount;

    /// <summary>Seconds that the activity has been going on.</summary>
    public float Duration { get; set; }

    /// <summary>Setting it saves the object.</summary>
    public bool CompletedActivity
    {
        get => false;
        set { }
    }

    public void Initialize(WorldObject worldObject)
    {
    }

    public void Dispose()
    {
    }

    public void AddTag(string tag)
    {
    }

    public void SetActivityCompleted(bool completed) => CompletedActivity = completed;

    /// <summary>What was set while playing counts before what content says, unless only the latter is asked for.</summary>
    public bool GetCustomDataValue(string key, out string value, bool cachedOnly = false)
    {
        value = null;
        return false;
    }

    public void SetCustomData(string key, string value)
    {
    }

    public void RemoveCustomData(string key)
    {
    }

    /// <summary>Whether this pup may do it, here and now.</summary>
    public bool IsCharacterValid(CharacterName characterName) => false;

    public string GetSceneInstanceID() => "";

    /// <summary>Null for what is no activity.</summary>
    public SandboxActivityData GetActivityData() => null;

    public Hashtable Serialize() => null;

    public void Deserialize(Hashtable data)
    {
    }

    public void SaveState()
    {
    }

    public int GetActivityTreatRewardCount(bool checkActivityCompletion, float? forceScore = null) => 0;

    public int GetActivityMaxPossibleTreatRewardCount() => 0;
}
