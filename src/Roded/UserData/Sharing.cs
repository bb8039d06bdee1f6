using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;
using Roded.Networking;
using Roded.Saving;

namespace Roded.UserData;

/// <summary>The kinds of data about a player that a server may get.</summary>
[Flags]
public enum SharedData
{
    Nothing = 0,

    /// <summary>How far the player has come, for the next machine.</summary>
    Progress = 1,

    /// <summary>What the player plays, and for how long.</summary>
    Events = 2,

    /// <summary>Crash reports.</summary>
    Crashes = 4,

    /// <summary>All kinds that need a parent's agreement.</summary>
    Anything = Progress | Events | Crashes,

    /// <summary>The request for configurations. It describes the player only if a parent has agreed to <see cref="Events"/>.</summary>
    Settings = 8,

    /// <summary>The request for pictures of our other games.</summary>
    Advertisements = 16,

    /// <summary>Which worlds it fetches.</summary>
    Worlds = 32,

    /// <summary>The player's own internet address, which the server of the worlds may want to know.</summary>
    Address = 64,

    Everything = Anything | Settings | Advertisements | Worlds | Address,
}

/// <summary>
/// Decides which data may leave the device: none, until a parent has agreed to a notice that names exactly these. For another server, or
/// for more data, a new agreement is needed.
/// </summary>
public static class Sharing
{
    private const string SaveKeyPrefix = "SharingAgreedTo";
    private const string RefusedKeyPrefix = "SharingRefused";
    private const string DeletionKeyPrefix = "SharingToBeDeleted";

    // The server of each kind of data.
    private static readonly Dictionary<SharedData, string> s_servers = [];

    /// <summary>Raised when something has been allowed or forbidden.</summary>
    public static event Action Changed;

    /// <summary>The kinds that have a server and need an agreement.</summary>
    public static SharedData Wanted => All(static what => s_servers.ContainsKey(what)) & SharedData.Anything;

    /// <summary>
    /// The kinds that a notice must name: those that have a server, and those to which a parent has agreed although no server is known now. It
    /// may only be away, and still have the data.
    /// </summary>
    public static SharedData Named => All(static what => s_servers.ContainsKey(what) || IsAgreedTo(what));

    /// <summary>The kinds to which a parent has agreed, and that have a server.</summary>
    public static SharedData Allowed => All(IsAllowed) & SharedData.Anything;

    /// <summary>The kinds for which a parent has taken the agreement back. The game doesn't ask for them again.</summary>
    public static SharedData Refused => All(static what => IsNoted(RefusedKeyPrefix, what));

    // No server may answer that itself, so what configurations say instead of the saves doesn't count.
    public static bool IsAllowed(SharedData what) => IsNoted(SaveKeyPrefix, what);

    /// <summary>Whether a parent has agreed to a kind and can take that back, also while its server isn't known.</summary>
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

    // The description of the player in requests for configurations is a part of the events, but may go to another server.
    private static IEnumerable<SharedData> WithSettings(SharedData told)
        => Enum.GetValues<SharedData>().Where(what => IsOne(what) && (told & SharedData.Anything & (what == SharedData.Settings ? SharedData.Events : what)) != 0);

    private static SharedData All(Func<SharedData, bool> isSo) => Enum.GetValues<SharedData>().Where(what => IsOne(what) && isSo(what)).Aggregate(SharedData.Nothing, static (all, one) => all | one);

    private static bool IsOne(SharedData what) => int.IsPow2((int)what);

    private static bool IsNoted(string prefix, SharedData what) => s_servers.TryGetValue(what, out var server) && Note(prefix, what) == server;

    // The server for which a parent has agreed or refused.
    private static string Note(string prefix, SharedData what) => SaveManager.Existing?.LoadLocal(prefix + what, "") ?? "";

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_servers.Clear();
        Changed = null;
    }
}
