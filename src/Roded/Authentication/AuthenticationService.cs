/*
 * Counts a device as authenticated when it runs on one of three editor platforms; Refresh makes
 * the check and raises Updated only on a change, so IsAuthenticated is false until the first call.
 */
using System;
using Engine.Device;
using Engine.Objects;

namespace Roded.Authentication;

/// <summary>In an editor every machine is one of ours.</summary>
public sealed class AuthenticationService : IAuthenticationService
{
    public event Action<IAuthenticationService> Updated;

    public bool IsAuthenticated { get; private set; }

    public void Refresh()
    {
        var isEditor = DeviceFacts.Platform is RuntimePlatform.OSXEditor or RuntimePlatform.WindowsEditor or RuntimePlatform.LinuxEditor;
        if (isEditor != IsAuthenticated)
        {
            IsAuthenticated = isEditor;
            Guard.Raise(Updated, this);
        }
    }
}
