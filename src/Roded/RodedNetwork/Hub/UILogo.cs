using Engine.Drawing;

namespace Roded.RodedNetwork.Hub;

/// <summary>A game shown by its sign alone, without its name beside it.</summary>
public sealed class UILogo : UIIcon
{
    private Texture m_LogoTexture;

    /// <param name="icon">The picture for the gate.</param>
    public void SetupIcon(Texture icon, Texture logo, string storeKey, string appName, string assetName)
    {
        Metadata = new IconMetadata("", "", storeKey, appName, assetName, icon);
        m_LogoTexture = logo;
        SetupIcon();
    }

    public override void SetupIcon()
    {
        if (Alive(m_LogoTexture))
        {
            IconImage.SetTexture(m_LogoTexture);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(m_LogoTexture);
    }
}
