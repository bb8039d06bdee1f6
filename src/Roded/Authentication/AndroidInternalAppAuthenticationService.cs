/*
 * Authenticates a device by looking for the program named in the settings among its installed
 * packages. Refresh gets the package names from a platform plugin and sets IsAuthenticated from
 * them.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Objects;
using Roded.Initialization;
using Roded.Platforms.Plugins;

namespace Roded.Authentication;

/// <summary>Our own test devices have a certain program installed.</summary>
public sealed class AndroidInternalAppAuthenticationService : IAuthenticationService
{
    public event Action<IAuthenticationService> Updated;

    public bool IsAuthenticated { get; private set; }

    /// <summary>Null when nobody can say.</summary>
    public static List<string> GetInstalledPackages()
    {
        try
        {
            return Plugin.CallStatic<string[]>("com.roded.analytics.AndroidAppSecurity", "getInstalledPackageNames") is { } names ? [.. names] : null;
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            return null;
        }
    }

    public void Refresh()
    {
        var program = FrameworkSettings.Find<AuthenticationSettings>().InternalProgram;
        // Null means the query failed, so the earlier answer stands. An empty list is an answer
        // and sets it to false.
        if (GetInstalledPackages() is { } installed)
        {
            IsAuthenticated = !string.IsNullOrEmpty(program) && installed.Contains(program);
        }
        // Raised whether or not the answer changed, so a listener that cares must compare for
        // itself.
        Guard.Raise(Updated, this);
    }
}
