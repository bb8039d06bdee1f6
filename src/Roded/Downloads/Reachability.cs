using Roded.Networking;

namespace Roded.Downloads;

public static class Reachability
{
    public static bool IsInternetReachable => RodedInternetReachability.Instance?.IsInternetReachable ?? false;
}
