using System;

namespace Roded.Advertising.Helpers;

/// <summary>Tells when it is time for an advertisement. There are none yet.</summary>
public static class TimedAdService
{
    /// <summary>Told the occasion.</summary>
    public static event Action<string> TimedAdReady { add { } remove { } }
}
