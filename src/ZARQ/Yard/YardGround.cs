using Engine.Objects;
using Engine.Paths;

namespace ZARQ.Yard;

/// <summary>Looks where one can walk, once everything stands in its place.</summary>
public sealed class YardGround : SceneComponent
{
    protected override void OnFirstFrame() => GetComponent<PathSurface>().Build();
}
