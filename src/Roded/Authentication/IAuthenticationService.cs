using System;

namespace Roded.Authentication;

/// <summary>Tells our own test devices from everybody else's. Nobody's is one while no such service runs.</summary>
public interface IAuthenticationService
{
    event Action<IAuthenticationService> Updated;

    bool IsAuthenticated { get; }

    /// <summary>Looks again.</summary>
    void Refresh();
}
