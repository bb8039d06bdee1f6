using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using Engine.Content;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Describes a world object as an activity: its tags, the pups that can do it, and whether it has been completed.</summary>
[OnePerObject]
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

    private readonly Dictionary<string, string> m_RuntimeCustomData = [];
    private bool m_CompletedActivity;
    private SandboxActivityData m_ActivityData;
    private WorldObject m_WorldObject;

    public List<string> WorldObjectTags => m_WorldObjectTags;

    /// <summary>The name it is reported under.</summary>
    public string TelemetryName => GetCustomDataValue(TELEMETRY_NAME_KEY, out var name) ? name : m_TelemetryName;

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
        get => m_CompletedActivity;
        set
        {
            m_CompletedActivity = value;
            SaveState();
        }
    }

    public void Initialize(WorldObject worldObject) => m_WorldObject = worldObject;

    public void Dispose() => (m_WorldObject, m_ActivityData) = (null, null);

    public void AddTag(string tag)
    {
        if (!m_WorldObjectTags.Contains(tag))
        {
            m_WorldObjectTags.Add(tag);
        }
    }

    public void SetActivityCompleted(bool completed) => CompletedActivity = completed;

    /// <summary>Values that were set while playing replace those of the content. With <c>cachedOnly</c> only the content's values count.</summary>
    public bool GetCustomDataValue(string key, out string value, bool cachedOnly = false)
    {
        if (!cachedOnly && m_RuntimeCustomData.TryGetValue(key, out value))
        {
            return true;
        }
        var known = m_CachedCustomData.Find(data => data.Key == key);
        value = known?.Value;
        return known is not null;
    }

    public void SetCustomData(string key, string value) => m_RuntimeCustomData[key] = value;

    public void RemoveCustomData(string key) => m_RuntimeCustomData.Remove(key);

    /// <summary>Whether this pup may do it, here and now.</summary>
    public bool IsCharacterValid(CharacterName characterName)
    {
        if (!GameConstants.IsAvailableInGame(characterName))
        {
            return false;
        }
        if (m_AcceptableCharacters.Count > 0)
        {
            return m_AcceptableCharacters.Contains(characterName);
        }
        var world = Locator.Get<SandboxAreaService>()?.CurrentWorldType ?? World.NONE;
        return (world == World.NONE || world == World.DEBUG_WORLD || GameConstants.HasCharacter(world, characterName))
            && !m_UnacceptableCharacters.Contains(characterName);
    }

    /// <summary>By which the object is saved; empty when it isn't.</summary>
    public string GetSceneInstanceID()
        => IfAlive(m_WorldObject)?.GetController<WorldObjectSaveLoadController>()?.SceneInstanceGuid ?? "";

    /// <summary>Null for an object that is no activity.</summary>
    public SandboxActivityData GetActivityData()
    {
        if (m_ActivityType == eActivityType.NONE)
        {
            return m_ActivityData = null;
        }
        var id = GetSceneInstanceID();
        // The record of the location, so that its statistics are up to date.
        m_ActivityData ??= id.Length > 0 && Alive(m_WorldObject)
            ? Locator.Get<SandboxSaveService>()?.SandboxInfoHandler.GetAreaInfoHandler(m_WorldObject.CurrentLocation)?.GetRuntimeActivityData(id)
            : null;
        return m_ActivityData is null ? null : Describe(m_ActivityData, id);
    }

    /// <summary>Makes a record for the list of the object's location, while content is built. Null for an object that is no activity.</summary>
    public SandboxActivityData MakeActivityRecord()
    {
        if (m_ActivityType == eActivityType.NONE)
        {
            return null;
        }
        // A repeatable activity has no id, as it isn't saved whether it has been completed.
        return Describe(new SandboxActivityData(), m_IsRepeatable ? ""
            : GetComponent<WorldObjectSaveLoadController>()?.SceneInstanceGuid is { Length: > 0 } id ? id : SceneObject.StableId);
    }

    private SandboxActivityData Describe(SandboxActivityData record, string id)
    {
        (record.SceneInstanceID, record.TelemetryName, record.ActivityType) = (id, m_TelemetryName, m_ActivityType);
        (record.MechanicDetail, record.CompletedActivity, record.IsRepeatable) = (m_MechanicDetail, m_CompletedActivity, m_IsRepeatable);
        return record;
    }

    public Hashtable Serialize() => GetActivityData()?.Serialize();

    /// <summary>Whether it was done is told by the parts that did it.</summary>
    public void Deserialize(Hashtable data)
    {
    }

    public void SaveState()
    {
        if (IfAlive(m_WorldObject)?.GetController<WorldObjectSaveLoadController>() is { } saving)
        {
            saving.AddSaveable(this);
            saving.DoSave();
        }
    }

    public int GetActivityTreatRewardCount(bool checkActivityCompletion, float? forceScore = null)
    {
        if (!Alive(m_WorldObject) || (checkActivityCompletion && !m_CompletedActivity) || m_WorldObject.GetBehaviour<TreatPayoffBehaviour>() is not { } payoff)
        {
            return 0;
        }
        var score = forceScore
            ?? (!GetCustomDataValue(ACTIVITY_SCORE_RESULT_KEY, out var text) ? 1
                : float.TryParse(text, NumberStyles.Float, CultureInfo.CurrentCulture, out var result) ? result : 0);
        return TreatPayoffBehaviour.GetTreatToReward(payoff.RewardValueType, score);
    }

    public int GetActivityMaxPossibleTreatRewardCount() => GetActivityTreatRewardCount(checkActivityCompletion: false, forceScore: 1);
}
