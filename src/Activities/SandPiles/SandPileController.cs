using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A pile of sand or snow in the way, which gets smaller.</summary>
public sealed class SandPileController : WorldObjectBaseController
{
    /// <summary>The flying sand or snow while a pup works on the pile.</summary>
    [Authored]
    private SceneObject m_WindBlastFX;

    /// <summary>Keeps everybody out while there is something left.</summary>
    [Authored]
    private SceneObject _obstacle;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        SetObstacleActive(true);
    }

    /// <param name="ratio">0 is all of it, 1 is nothing.</param>
    public void UpdateRatio(float ratio) => WorldObject?.GetController<AnimationController>()?.SetFloat(AnimationParameters.BLEND, Engine.Numbers.Maths.Clamp01(ratio));

    public void SetWindBlastVFX(bool isShown) => IfAlive(m_WindBlastFX)?.SetActive(isShown);

    public void SetObstacleActive(bool isActive) => IfAlive(_obstacle)?.SetActive(isActive);
}
