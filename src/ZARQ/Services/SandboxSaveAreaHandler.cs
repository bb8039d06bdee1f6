using System;
using ZARQ.Entity;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>The clock of one area: when most of it is done, everything there is soon as it was.</summary>
public sealed class SandboxSaveAreaHandler(Location location) : IDisposable
{
    public const string RESET_START_TIME_FORMAT = "{0}ResetStartTime";

    public Location Location { get; } = location;

    public SandboxAreaEntityData SandboxAreaEntityData => null;

    public bool ShouldResetData(DateTime now, TimeSpan length) => false;

    /// <summary>Nothing while too little is collected, or while it runs.</summary>
    public void TryStartResetCounter(string time, float minimumRatio)
    {
    }

    public void ResetResetCounter()
    {
    }

    public void Dispose()
    {
    }
}
