using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>Places a template that ships with the game, found by its path.</summary>
public sealed class RodedSpriteAnchor : BaseAssetAnchor
{
    [Authored]
    private string m_AddressableKey = "";

    public string AddressableKey => m_AddressableKey;
}
