/*
 * Matches entries while the authentication service says that it is authenticated. The constructor
 * notes that state and subscribes to the service, and Process remembers the configuration. The
 * first update then loads the configuration again if the state differs from the noted one.
 */
using System.Collections;
using Roded.Authentication;
using Roded.Services;

namespace Roded.Configurations.Filtering;

/// <summary>Entries for our own test devices. When it turns out later that this is one, the configuration loads again.</summary>
public sealed class InternalDeviceFilter : ConfigurationFilter
{
    private readonly IAuthenticationService _authentication;
    /// <summary>
    /// Stays false when there is no service, and is then the answer for each entry.
    /// </summary>
    private readonly bool _previousInternalDeviceState;

    private FilterableConfiguration _configuration;

    public InternalDeviceFilter()
    {
        if (CoreServices.TryGet(out _authentication))
        {
            _previousInternalDeviceState = _authentication.IsAuthenticated;
            _authentication.Updated += OnUpdated;
        }
    }

    public override void Process(FilterableConfiguration configuration, object data)
    {
        _configuration = configuration;
        base.Process(configuration, data);
    }

    public override bool AreRequirementsMet(Hashtable entry) => _authentication?.IsAuthenticated ?? _previousInternalDeviceState;

    private void OnUpdated(IAuthenticationService service)
    {
        // Only the first update is heard. Leaving here also ends the service's hold on this
        // filter.
        service.Updated -= OnUpdated;
        if (Alive(_configuration) && service.IsAuthenticated != _previousInternalDeviceState)
        {
            _configuration.Load();
            _configuration = null;
        }
    }
}
