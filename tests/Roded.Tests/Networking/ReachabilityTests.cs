/*
 * Checks how reports from outside and the state of the network together decide whether the
 * internet counts as reachable, and when listeners are told. The stored status is set to 0 before
 * the monitor is first asked for, so the test begins offline.
 */
using System.Collections.Generic;
using Engine.Device;
using Roded.Networking;

namespace Roded.Tests.Networking;

public sealed class ReachabilityTests : RodedTest
{
    [Fact]
    public void It_tells_of_changes_once_and_believes_whoever_says_yes()
    {
        Preferences.SetInt("RodedInternetReachability:NetworkStatus", 0);
        var monitor = RodedInternetReachability.Instance;
        var heard = new List<bool>();
        monitor.ReachabilityChanged += heard.Add;
        Assert.False(monitor.IsInternetReachable);
        // The case of the word does not matter, and the second report changes nothing, so heard
        // gets a single true.
        monitor.InternetIsReachableCallback("TRUE");
        monitor.InternetIsReachableCallback("true");
        Assert.True(monitor.IsInternetReachable);
        monitor.NetworkReachability = NetworkReachability.NotReachable;
        Assert.False(monitor.IsInternetReachable);
        monitor.NetworkReachability = NetworkReachability.ReachableViaLocalAreaNetwork;
        Assert.Equal([true, false, true], heard);
        // A rate of 1 makes the answer false although the network is there.
        RodedInternetReachability.FailRate = 1;
        Assert.False(monitor.IsInternetReachable);
    }
}
