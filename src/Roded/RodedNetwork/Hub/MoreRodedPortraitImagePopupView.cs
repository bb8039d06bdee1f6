using Engine.Objects;

namespace Roded.RodedNetwork.Hub;

/// <summary>One game with a picture, on an upright screen.</summary>
public sealed class MoreRodedPortraitImagePopupView : MoreRodedImagePopupView
{
    private const float LowerBy = 308;

    [Authored]
    private UIContentContainer m_UIContentContainer;

    public override void CreateLayout()
    {
        m_UIContentContainer = IfAlive(m_UIContentContainer) ?? Lower(LowerBy);
        base.CreateLayout();
    }
}
