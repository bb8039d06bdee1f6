using System;

namespace Roded.Authentication;

/// <summary>Tells whether this is one of our own test devices. Without such a service no device is.</summary>
public interface IAuthenticationService
{
    event Action<IAuthenticationService> Updated;

    bool IsAuthenticated { get; }

    /// <summary>Looks again.</summary>
    void Refresh();
}
