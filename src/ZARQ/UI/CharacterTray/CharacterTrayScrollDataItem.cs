using Engine.Objects;
using Roded.UI.Scrollers;

namespace ZARQ.UI;

/// <summary>A card in the list of pups.</summary>
public class CharacterTrayScrollDataItem : ScrollDataItem
{
    [Authored]
    private CTCard m_CTCard;

    public CTCard CTCard => m_CTCard;
}
