using Engine.Frame;
using Roded.Debugging;
using Roded.UserData;

namespace Roded.Saving.Cloud;

/// <summary>The player's id on the account server. The system's backup keeps it, so that a new installation finds the values.</summary>
public sealed class CloudUserData : LoadUserData<CloudUserData>
{
    public const string PublicSaveKey = "CloudSaveId";

    public string PublicId { get; private set; } = "";

    public void SavePublicId(string value)
    {
        PublicId = value;
        UserDataManager.SaveString(PublicSaveKey, value);
    }

    /// <summary>The server has forgotten it, too.</summary>
    public void ForgetPublicId()
    {
        PublicId = "";
        UserDataManager.Remove(PublicSaveKey);
    }

    /// <summary>For developers: the next run asks for a new one.</summary>
    public void RemovePublicId()
    {
        if (BuildInfo.IsDevelopmentBuild)
        {
            UserDataManager.Remove(PublicSaveKey);
        }
    }

    protected override void LoadData()
    {
        if (PublicId.Length == 0)
        {
            PublicId = LoadString(PublicSaveKey);
        }
        Devorni.Log(nameof(CloudUserData), PublicId.Length > 0 ? "Loaded the public id." : "No Public ID was located in User Data.");
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Start() => Existing?.Clear();
}
