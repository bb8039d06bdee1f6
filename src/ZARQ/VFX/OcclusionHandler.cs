using System;

namespace ZARQ.VFX;

/// <summary>Finds what stands before the pup, and lets it fade.</summary>
public class OcclusionHandler : IDisposable
{
    public bool IsActivated { get; set; } = true;

    public void Initialize()
    {
    }

    public void UpdateOcclusions(float deltaTime)
    {
    }

    public void Dispose()
    {
    }
}
