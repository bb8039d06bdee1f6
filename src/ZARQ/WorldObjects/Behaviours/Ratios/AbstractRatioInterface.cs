using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Says how far something has come, from 0 to 1.</summary>
public abstract class AbstractRatioInterface : SceneComponent
{
    public abstract float GetRatio();
}
