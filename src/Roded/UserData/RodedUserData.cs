using System;
using System.Security.Cryptography;
using System.Text;
using Engine.Frame;
using Roded.Debugging;
using Roded.UserData.DataConverters;

namespace Roded.UserData;

/// <summary>The player's id: a random number that says nothing about the person. It is never written to the log.</summary>
public sealed class RodedUserData : LoadUserData<RodedUserData>
{
    public const string PrivateSaveKey = "RODED_UNIQUE_USER_ID";

    private string _privateId = "";
    private bool _newPrivateId;

    /// <summary>Gives access to the player's values on the account server, so it must stay secret. Others get <see cref="GetIdFor"/>.</summary>
    public string PrivateId => _privateId;

    /// <summary>Whether the id was made in this run.</summary>
    public bool NewPrivateId => _newPrivateId;

    public void Load() => LoadData();

    /// <summary>Tells players apart for one reader; nobody can make the private id of it, or the id that another reader knows.</summary>
    public string GetIdFor(string reader) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(reader + PrivateId)));

    /// <summary>The next run makes a new one.</summary>
    public void RemovePrivateId() => UserDataManager.Remove(PrivateSaveKey);

    protected override void LoadData()
    {
        if (_privateId.Length > 0)
        {
            return;
        }
        LegacyDataConverter.ConvertOldUserIdToNewFormat();
        _privateId = LoadString(PrivateSaveKey);
        _newPrivateId = _privateId.Length == 0;
        if (_newPrivateId)
        {
            _privateId = Guid.NewGuid().ToString();
            UserDataManager.SaveString(PrivateSaveKey, _privateId);
        }
        Devorni.Log(nameof(RodedUserData), _newPrivateId ? "Created a new private id." : "Loaded the private id.");
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Start() => Existing?.Clear();
}
