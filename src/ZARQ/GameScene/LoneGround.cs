using Engine.Objects;
using Engine.Paths;

namespace ZARQ.GameScene;

/// <summary>Looks where one can walk, once everything stands in its place.</summary>
public sealed class LoneGround : SceneComponent
{
    [Authored, Needed]
    private PathSurface _walked;

    /// <summary>The walkable ground for vehicles, which need more room.</summary>
    [Authored, Needed]
    private PathSurface _driven;

    protected override void OnFirstFrame()
    {
        _walked.BuildAsync().Completed += _ => _driven.BuildFrom(_walked);
    }
}
