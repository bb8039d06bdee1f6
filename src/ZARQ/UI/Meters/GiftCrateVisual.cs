using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.UI;

/// <summary>The gift in its wrapping: whose it is, one sees from colour and badge.</summary>
public class GiftCrateVisual : SceneComponent
{
    [Authored]
    protected Renderer[] m_BadgeRenderers = [];

    [Authored]
    protected Renderer[] m_ColourRenderers = [];

    public void Initialize()
    {
    }

    public virtual void Dispose()
    {
    }

    public void SetCharacter(CharacterName character, bool allRewardsUnlocked)
    {
    }

    public void SetSeasonal()
    {
    }

    public void ResetSeasonal()
    {
    }

    public void ChangeGiftCrateMaterials(Material material)
    {
    }
}
