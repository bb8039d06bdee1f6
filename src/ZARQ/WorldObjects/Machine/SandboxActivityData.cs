using System;
using System.Collections;
using System.Globalization;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.WorldObjects;

/// <summary>One activity of a location: its name, and whether it has been completed.</summary>
public class SandboxActivityData : ISerializable
{
    public static class DataKeys
    {
        public const string INSTANCE_ID = "AD_ID";
        public const string TELEMETRY_NAME = "AD_Name";
        public const string ACTIVITY_TYPE = "AD_Type";
        public const string MECHANICAL_DETAIL = "AD_Detail";
        public const string COMPLETION_STATUS = "AD_Completed";
        public const string IS_REPEATABLE = "AD_Repeatable";
    }

    public const string DATA_ENTRY_FORMAT = "{0}: {1}, ";
    public const string DATA_ENTRY_NEW_LINE_FORMAT = "{0}: {1} \n";
    public const string GREE_COLOR_START_TAG = "<color=green>";
    public const string RED_COLOR_START_TAG = "<color=red>";
    public const string COLOR_END_TAG = "</color>";

    public string SceneInstanceID = "";
    public string TelemetryName;
    public WorldObjectData.eActivityType ActivityType;
    public WorldObjectData.eMechanicDetail MechanicDetail;
    public bool CompletedActivity;
    public bool IsRepeatable;

    public SandboxActivityData()
    {
    }

    public SandboxActivityData(Hashtable data) => Deserialize(data);

    public bool IsValid => ActivityType != WorldObjectData.eActivityType.NONE;

    /// <summary>Saves only the part that changes while playing. The location's own record has the rest.</summary>
    public Hashtable Serialize() => IsValid ? new Hashtable { [DataKeys.COMPLETION_STATUS] = CompletedActivity } : null;

    /// <summary>All values, for the location's own record.</summary>
    public Hashtable SerializeRecord() => !IsValid ? null : new Hashtable
    {
        [DataKeys.INSTANCE_ID] = SceneInstanceID,
        [DataKeys.TELEMETRY_NAME] = TelemetryName,
        [DataKeys.ACTIVITY_TYPE] = (int)ActivityType,
        [DataKeys.MECHANICAL_DETAIL] = (int)MechanicDetail,
        [DataKeys.COMPLETION_STATUS] = CompletedActivity,
        [DataKeys.IS_REPEATABLE] = IsRepeatable,
    };

    public void Deserialize(Hashtable data)
    {
        string Text(string key) => Convert.ToString(data[key], CultureInfo.InvariantCulture);
        if (data[DataKeys.INSTANCE_ID] is not null)
        {
            SceneInstanceID = Text(DataKeys.INSTANCE_ID);
        }
        if (data.ContainsKey(DataKeys.TELEMETRY_NAME))
        {
            TelemetryName = Text(DataKeys.TELEMETRY_NAME);
        }
        if (data.ContainsKey(DataKeys.ACTIVITY_TYPE))
        {
            ActivityType = (WorldObjectData.eActivityType)int.Parse(Text(DataKeys.ACTIVITY_TYPE), CultureInfo.InvariantCulture);
        }
        if (data.ContainsKey(DataKeys.MECHANICAL_DETAIL))
        {
            MechanicDetail = (WorldObjectData.eMechanicDetail)int.Parse(Text(DataKeys.MECHANICAL_DETAIL), CultureInfo.InvariantCulture);
        }
        if (data.ContainsKey(DataKeys.COMPLETION_STATUS))
        {
            CompletedActivity = bool.Parse(Text(DataKeys.COMPLETION_STATUS));
        }
        if (data.ContainsKey(DataKeys.IS_REPEATABLE))
        {
            IsRepeatable = bool.Parse(Text(DataKeys.IS_REPEATABLE));
        }
    }

    /// <summary>A coloured line for the developers' list of a place.</summary>
    public string GenerateInfoLog()
    {
        string Entry(string key, object value) => string.Format(CultureInfo.InvariantCulture, DATA_ENTRY_FORMAT, key, value);
        var line = Entry(DataKeys.INSTANCE_ID, SceneInstanceID) + Entry(DataKeys.TELEMETRY_NAME, TelemetryName)
            + string.Format(CultureInfo.InvariantCulture, DATA_ENTRY_NEW_LINE_FORMAT, DataKeys.ACTIVITY_TYPE, ActivityType)
            + Entry(DataKeys.MECHANICAL_DETAIL, MechanicDetail) + Entry(DataKeys.COMPLETION_STATUS, CompletedActivity) + Entry(DataKeys.IS_REPEATABLE, IsRepeatable);
        return IsRepeatable ? line : (CompletedActivity ? RED_COLOR_START_TAG : GREE_COLOR_START_TAG) + line + COLOR_END_TAG;
    }

    public void ValidateIntegrity(EngineObject context)
    {
        if (!IsRepeatable && string.IsNullOrEmpty(SceneInstanceID))
        {
            Devorni.LogError($"[Activity Data] Data {TelemetryName} is not repeatable, but does not have scene instance ID!", context);
        }
        else if (IsRepeatable && !string.IsNullOrEmpty(SceneInstanceID))
        {
            Devorni.LogWarning($"[Activity Data] Data {TelemetryName} is repeatable, but it have scene instance ID?", context);
        }
    }
}
