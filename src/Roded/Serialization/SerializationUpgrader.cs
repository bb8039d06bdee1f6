using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Roded.Extensions;

namespace Roded.Serialization;

/// <summary>Runs all upgrades of the player's data if an older version of the game has written them.</summary>
public static class SerializationUpgrader
{
    private static List<ISerializationUpgrade> s_upgrades;

    /// <summary>False when one failed; then all run again at the next start.</summary>
    public static bool TryUpgrade()
    {
        var version = SerializationVersionInfo.AppVersion;
        var installed = SerializationVersionInfo.InstallVersion;
        if (installed is null || installed < version)
        {
            s_upgrades ??= AppDomain.CurrentDomain.GetInterfaceImplementations<ISerializationUpgrade>()
                .Select(static type => Activator.CreateInstance(type, nonPublic: true)).OfType<ISerializationUpgrade>().ToList();
            // All upgrades run, even if one fails.
            if (s_upgrades.Count(static upgrade => !Run(upgrade)) > 0)
            {
                return false;
            }
        }
        SerializationVersionInfo.InstallVersion = version;
        return true;
    }

    private static bool Run(ISerializationUpgrade upgrade)
    {
        try
        {
            return upgrade.TryUpgrade();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            return false;
        }
    }
}
