using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>Loads the models of objects outside the town.</summary>
public class LocalAssetController : WorldObjectBaseController
{
    public LocalAssetLoader Loader => null;
}
