/*
 * Checks how CoreServices keys its services. One object set as Clock is not found as IClock until
 * it is set again under that interface, and a component whose scene object is destroyed is no
 * longer found.
 */
using System;
using Engine.Objects;
using Roded.Services;

namespace Roded.Tests.Services;

public sealed class CoreServicesTests : RodedTest
{
    private interface IClock;

    [Fact]
    public void A_service_is_found_by_the_type_it_was_registered_under_and_no_other()
    {
        var clock = new Clock();
        CoreServices.Set(clock);
        Assert.Null(CoreServices.Get<IClock>());
        CoreServices.Set<IClock>(clock);
        // A string is not an IClock, so this call must leave the clock set above in place.
        CoreServices.Set(typeof(IClock), "no clock");
        Assert.True(CoreServices.TryGet<IClock>(out var found));
        Assert.Same(clock, found);

        // Only the entry for Clock goes. The same object is still registered as IClock, so it must
        // not be disposed yet.
        CoreServices.Remove<Clock>(disposing: false);
        Assert.False(clock.IsDisposed);
        CoreServices.Remove<IClock>(disposing: true);
        Assert.True(clock.IsDisposed);
        Assert.False(CoreServices.TryGet(typeof(IClock), out _));
    }

    [Fact]
    public void A_service_that_was_destroyed_is_missing()
    {
        var service = Make<Place>();
        CoreServices.Set(service);
        Assert.Same(service, CoreServices.Get<Place>());
        Destroy(service.SceneObject);
        Assert.Null(CoreServices.Get<Place>());
    }

    private sealed class Clock : IClock, IDisposable
    {
        public bool IsDisposed { get; private set; }

        public void Dispose() => IsDisposed = true;
    }

    private sealed class Place : SceneComponent;
}
