/*
 * Ties an asset loader to the life of a controller: each controller update drives it, and disposal
 * releases it before the base class cleans up.
 */
using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>Loads the models of objects outside the town.</summary>
public class LocalAssetController : WorldObjectBaseController
{
    public LocalAssetLoader Loader { get; } = new();

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        Loader.UpdateLoader(deltaTime);
    }

    public override void Dispose()
    {
        Loader.Dispose();
        base.Dispose();
    }
}
