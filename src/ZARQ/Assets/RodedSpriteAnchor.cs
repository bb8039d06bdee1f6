using Engine.Assets;
using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>Places a template that ships with the game, found by its path.</summary>
public sealed class RodedSpriteAnchor : BaseAssetAnchor
{
    [Authored]
    private string m_AddressableKey = "";

    public override void DoLoad()
    {
        Initialize();
        if (m_AddressableKey != "" && Resources.Load<SceneObject>(m_AddressableKey) is { } template)
        {
            Place(Instantiate(template, Transform));
        }
    }
}
