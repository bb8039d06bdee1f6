using Engine.Objects;
using ZARQ.Services.Core;

namespace ZARQ.Culling;

/// <summary>Dressing that weak devices do without.</summary>
public sealed class HighEndOnly : SceneComponent
{
    protected override void OnCreated()
    {
        if (BenchmarkService.IsLowTierDevice)
        {
            SceneObject.SetActive(false);
        }
    }
}
