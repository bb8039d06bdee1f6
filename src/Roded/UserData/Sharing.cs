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

    Anything = Progress | Events | Crashes,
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

    /// <summary>All that there is a server for.</summary>
    public static SharedData Wanted => s_servers.Keys.Aggregate(SharedData.Nothing, static (all, one) => all | one);

    /// <summary>All of it that somebody has agreed to.</summary>
    public static SharedData Allowed => s_servers.Keys.Where(IsAllowed).Aggregate(SharedData.Nothing, static (all, one) => all | one);

    /// <summary>All that somebody has taken back: nobody is asked for it again.</summary>
    public static SharedData Refused => s_servers.Keys.Where(static what => IsNoted(RefusedKeyPrefix, what)).Aggregate(SharedData.Nothing, static (all, one) => all | one);

    // No server may answer that itself, so what configurations say instead of the saves doesn't count.
    public static bool IsAllowed(SharedData what)
        => IsNoted(SaveKeyPrefix, what);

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
        foreach (var (what, server) in s_servers)
        {
            if ((what & told) != 0)
            {
                SaveManager.Instance?.Save(SaveKeyPrefix + what, server, allowICloud: false);
                SaveManager.Instance?.Remove(RefusedKeyPrefix + what);
                SaveManager.Instance?.Remove(DeletionKeyPrefix + what);
            }
        }
        Guard.Raise(Changed);
    }

    /// <summary>A grown-up has thought better of it: nothing more is told, and what the server has is to be deleted.</summary>
    public static void Refuse(SharedData told)
    {
        foreach (var (what, server) in s_servers)
        {
            if ((what & told) != 0 && SaveManager.Instance is { } saves)
            {
                if (IsAllowed(what))
                {
                    saves.Save(DeletionKeyPrefix + what, server, allowICloud: false);
                }
                saves.Remove(SaveKeyPrefix + what);
                saves.Save(RefusedKeyPrefix + what, server, allowICloud: false);
            }
        }
        Guard.Raise(Changed);
    }

    private static bool IsNoted(string prefix, SharedData what)
        => s_servers.TryGetValue(what, out var server) && SaveManager.Existing is { } saves && saves.LoadLocal(prefix + what, "") == server;

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_servers.Clear();
        Changed = null;
    }
}
