using Engine;
using Engine.Device;
using Roded.Saving;
using Roded.UserData;

namespace Roded.Tests.UserData;

/// <summary>The player's id is made once, found wherever an earlier version left it, and never told to the log.</summary>
public sealed class UserDataTests : RodedTest
{
    private const string Key = "RODED_UNIQUE_USER_ID";
    private const string Old = "0dd1d";

    private static string Kept => UserDataManager.LoadString("PersistentDataAndroidBackupKeys");

    private static string Removed => UserDataManager.LoadString("PersistentDataAndroidBackupRemovedKeys");

    [Fact]
    public void A_new_player_gets_an_id_that_stays()
    {
        var log = "";
        void Remember(LogType type, string text, string trace) => log += text;
        EngineLog.Written += Remember;
        var id = RodedUserData.Instance.PrivateId;
        Assert.Equal((36, true, Key), (id.Length, RodedUserData.Instance.NewPrivateId, Kept));
        RodedUserData.Instance.Clear();
        Assert.Equal((id, false), (RodedUserData.Instance.PrivateId, RodedUserData.Instance.NewPrivateId));
        RodedUserData.Instance.RemovePrivateId();
        RodedUserData.Instance.Load();
        Assert.Equal((id, "", Key), (RodedUserData.Instance.PrivateId, Kept, Removed));
        RodedUserData.Instance.Clear();
        Assert.NotEqual(id, RodedUserData.Instance.PrivateId);
        EngineLog.Written -= Remember;
        Assert.Contains("private id", log);
        Assert.DoesNotContain(id, log);
    }

    [Theory]
    [InlineData("save file")]
    [InlineData("network table")]
    [InlineData("shared network table")]
    [InlineData("shared preferences")]
    public void An_older_id_moves_to_the_user_data(string place)
    {
        var saves = SaveManager.Instance;
        const string Table = $$"""{"Friends":2,"RodedID":"{{Old}}"}""";
        switch (place)
        {
            case "save file":
                saves.AddEncryptedKey(Key);
                saves.Save(Key, Old, true);
                break;
            case "network table":
                saves.Save("RodedNetwork", Table, true);
                break;
            case "shared network table":
                Preferences.SetText("RodedTelemetry:RodedNetwork", Table);
                break;
            default:
                Preferences.SetText("RodedTelemetry:" + Key, Old);
                break;
        }
        Assert.Equal((Old, false), (RodedUserData.Instance.PrivateId, RodedUserData.Instance.NewPrivateId));
        Assert.Equal(Old, Preferences.GetText(Key));
        Assert.False(saves.ContainsEncryptedKey(Key));
        Assert.Equal(place.Contains("table") ? """{"Friends":2}""" : "", saves.Load("RodedNetwork", ""));
        Assert.DoesNotContain(Old, Preferences.GetText("RodedTelemetry:RodedNetwork") + Preferences.GetText("RodedTelemetry:" + Key));
    }

    [Fact]
    public void Lists_for_the_backup_tell_whole_names_apart()
    {
        foreach (var key in (string[])["LONG_NAME", "NAME", "LONG_NAME"])
        {
            UserDataManager.SaveString(key, "x");
        }
        Assert.Equal("LONG_NAME,NAME", Kept);
        UserDataManager.Remove("NAME");
        Assert.Equal(("LONG_NAME", "NAME", ""), (Kept, Removed, UserDataManager.LoadString("NAME")));
        UserDataManager.SaveString("NAME", "y");
        Assert.Equal(("LONG_NAME,NAME", ""), (Kept, Removed));
    }
}
