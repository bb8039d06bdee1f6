using Engine.Assets;
using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>Chooses which asset an anchor shows.</summary>
public abstract class AddressableSelector : SceneComponent
{
    /// <summary>The selector chooses anew for each load.</summary>
    public abstract bool IsDynamicAddress { get; }

    public abstract AssetReference GetAssetReference();

    public virtual void ResetSelector()
    {
    }
}
