using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;
using Roded.Networking;
using Roded.Saving;

namespace Roded.UserData;

/// <summary>What a server can be told about a player.</summary>
[Flags]
public enum SharedData
{
    Nothing = 0,

    /// <summary>How far the player has come, for the next machine.</summary>
    Progress = 1,

    /// <summary>What is played, and for how long.</summary>
    Events = 2,

    /// <summary>What broke, and what led there.</summary>
    Crashes = 4,

    /// <summary>All that somebody has to agree to.</summary>
    Anything = Progress | Events | Crashes,

    /// <summary>Which settings the game asks for. Only who has agreed to events lets it say there what kind of player asks.</summary>
    Settings = 8,

    /// <summary>Which pictures of our other games it fetches.</summary>
    Advertisements = 16,

    /// <summary>Which worlds it fetches.</summary>
    Worlds = 32,

    Everything = Anything | Settings | Advertisements | Worlds,
}

/// <summary>
/// What may leave the device: nothing, until a grown-up has agreed to a notice that tells of just that. Another server, or
/// more to tell, needs a new one.
/// </summary>
public static class Sharing
{
    private const string SaveKeyPrefix = "SharingAgreedTo";
    private const string RefusedKeyPrefix = "SharingRefused";
    private const string DeletionKeyPrefix = "SharingToBeDeleted";

    // Whom each kind would go to.
    private static readonly Dictionary<SharedData, string> s_servers = [];

    /// <summary>Something is allowed or no longer.</summary>
    public static event Action Changed;

    /// <summary>All that there is a server for and that needs an agreement.</summary>
    public static SharedData Wanted => All(static what => s_servers.ContainsKey(what)) & SharedData.Anything;

    /// <summary>
    /// All that parents must read of: what there is a server for, and what somebody has agreed to although its server isn't known
    /// now. That may be away, and still have what it was told.
    /// </summary>
    public static SharedData Named => All(static what => s_servers.ContainsKey(what) || IsAgreedTo(what));

    /// <summary>All of what is wanted that somebody has agreed to.</summary>
    public static SharedData Allowed => All(IsAllowed) & SharedData.Anything;

    /// <summary>All that somebody has taken back: nobody is asked for it again.</summary>
    public static SharedData Refused => All(static what => IsNoted(RefusedKeyPrefix, what));

    // No server may answer that itself, so what configurations say instead of the saves doesn't count.
    public static bool IsAllowed(SharedData what) => IsNoted(SaveKeyPrefix, what);

    /// <summary>Somebody has agreed to it and can take that back, also while its server isn't known.</summary>
    public static bool IsAgreedTo(SharedData what) => s_servers.ContainsKey(what) ? IsAllowed(what) : Note(SaveKeyPrefix, what).Length > 0;

    /// <summary>The server still has what a grown-up wants to be gone.</summary>
    public static bool IsToBeDeleted(SharedData what) => IsNoted(DeletionKeyPrefix, what);

    /// <summary>The server has deleted it.</summary>
    public static void OnDeleted(SharedData what) => SaveManager.Existing?.Remove(DeletionKeyPrefix + what);

    /// <summary>Without an address there is nobody to tell.</summary>
    public static void SetServer(SharedData what, string address)
    {
        var server = WebRequest.IsAddressAllowed(address) ? new Uri(address).Authority : null;
        if (s_servers.GetValueOrDefault(what) == server)
        {
            return;
        }
        if (server is null)
        {
            s_servers.Remove(what);
        }
        else
        {
            s_servers[what] = server;
        }
        Guard.Raise(Changed);
    }

    /// <summary>A grown-up has read what that means.</summary>
    public static void Agree(SharedData told)
    {
        foreach (var what in WithSettings(told))
        {
            // Without a known server the consent was refused a moment ago, and the note of that has the address.
            if ((s_servers.GetValueOrDefault(what) ?? Note(RefusedKeyPrefix, what)) is { Length: > 0 } server)
            {
                SaveManager.Instance?.Save(SaveKeyPrefix + what, server, allowICloud: false);
                SaveManager.Instance?.Remove(RefusedKeyPrefix + what);
                SaveManager.Instance?.Remove(DeletionKeyPrefix + what);
            }
        }
        Guard.Raise(Changed);
    }

    /// <summary>A grown-up has thought better of it: nothing more is told, and the server is to delete the player's progress.</summary>
    public static void Refuse(SharedData told)
    {
        foreach (var what in WithSettings(told))
        {
            var agreed = Note(SaveKeyPrefix, what);
            if ((s_servers.GetValueOrDefault(what) ?? agreed) is { Length: > 0 } server && SaveManager.Instance is { } saves)
            {
                // Events and crashes have no name by which a server would find them again.
                if (what == SharedData.Progress && agreed.Length > 0)
                {
                    saves.Save(DeletionKeyPrefix + what, agreed, allowICloud: false);
                }
                saves.Remove(SaveKeyPrefix + what);
                saves.Save(RefusedKeyPrefix + what, server, allowICloud: false);
            }
        }
        Guard.Raise(Changed);
    }

    // What is told with questions for settings belongs to the events, but another server may hear it.
    private static IEnumerable<SharedData> WithSettings(SharedData told)
        => Enum.GetValues<SharedData>().Where(what => IsOne(what) && (told & SharedData.Anything & (what == SharedData.Settings ? SharedData.Events : what)) != 0);

    private static SharedData All(Func<SharedData, bool> isSo) => Enum.GetValues<SharedData>().Where(what => IsOne(what) && isSo(what)).Aggregate(SharedData.Nothing, static (all, one) => all | one);

    private static bool IsOne(SharedData what) => int.IsPow2((int)what);

    private static bool IsNoted(string prefix, SharedData what) => s_servers.TryGetValue(what, out var server) && Note(prefix, what) == server;

    // To whom somebody has said so.
    private static string Note(string prefix, SharedData what) => SaveManager.Existing?.LoadLocal(prefix + what, "") ?? "";

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_servers.Clear();
        Changed = null;
    }
}
