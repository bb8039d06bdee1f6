using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services.Core;

namespace RodedStudios;

/// <summary>Lets weak devices change to plainer levels of detail sooner.</summary>
public sealed class RodedLODGroup : SceneComponent
{
    [Authored, Needed]
    private RodedLODLimits m_LODLimits;

    [Authored, Needed]
    private LodGroup m_LODGroup;

    public void Initialize()
    {
        if (!BenchmarkService.IsLowTierDevice)
        {
            return;
        }
        var shift = Maths.Clamp01(m_LODLimits.LowEndGroupShift);
        var previous = 1f;
        foreach (var level in m_LODGroup.Levels)
        {
            var height = level.ScreenHeight;
            level.ScreenHeight = Maths.Lerp(height, previous, shift);
            previous = height;
        }
    }
}
