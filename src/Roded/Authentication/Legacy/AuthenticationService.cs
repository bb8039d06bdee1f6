/*
 * Wraps the static Device as a service that reports authentication and announces changes. Refresh
 * calls Device.UpdateStatus, whose completion event reaches OnFileRequestComplete, where the new
 * state is compared with the remembered one.
 */
using System;
using Engine.Objects;

namespace Roded.Authentication.Legacy;

/// <summary>Tells our own test devices, for tools. The game asks <see cref="Roded.Authentication.IAuthenticationService"/>.</summary>
public interface IAuthenticationService : IDisposable
{
    event Action<IAuthenticationService> Updated;

    bool IsAuthenticated { get; }

    void Refresh();
}

/// <inheritdoc/>
public sealed class AuthenticationService : IAuthenticationService
{
    private bool _isInternalDevice = Device.IsInternal;

    public AuthenticationService() => Device.FileRequestComplete += OnFileRequestComplete;

    public event Action<IAuthenticationService> Updated;

    /// <summary>
    /// The live read shows a newly recognised device at once, while a lost status shows only after
    /// the next completed look has updated the field.
    /// </summary>
    public bool IsAuthenticated => _isInternalDevice || Device.IsInternal;

    public void Refresh() => Device.UpdateStatus();

    public void Dispose() => Device.FileRequestComplete -= OnFileRequestComplete;

    private void OnFileRequestComplete()
    {
        var isInternal = Device.IsInternal;
        if (isInternal != _isInternalDevice)
        {
            _isInternalDevice = isInternal;
            Guard.Raise(Updated, this);
        }
    }
}
