using System.Collections;

namespace ZARQ.WorldObjects;

/// <summary>One activity of a place: what it is called, and whether it was done.</summary>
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

    public Hashtable Serialize() => null;

    public void Deserialize(Hashtable data)
    {
    }

    /// <summary>A coloured line for the developers' list of a place.</summary>
    public string GenerateInfoLog() => "";

    public void ValidateIntegrity(object context)
    {
    }
}
