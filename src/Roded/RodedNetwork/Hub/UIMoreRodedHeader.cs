using Engine.Drawing;
using Engine.Objects;
using Roded.Extensions;
using Roded.UI;

namespace Roded.RodedNetwork.Hub;

/// <summary>Heads the popup, with a picture in the player's language where the server has one.</summary>
public sealed class UIMoreRodedHeader : SceneComponent
{
    [Authored, Needed]
    private ZUIImage m_HeaderImage;

    /// <summary>Shown while there is no picture for the header.</summary>
    [Authored]
    private ZUIText m_HeaderText;

    private Texture _texture;

    public void SetLocalizedHeader()
    {
        _texture = IfAlive(_texture) ?? RodedNetworkHubAdService.Media?.GetTextureForRemoteUri(LocalizedHeaderRequest.HeaderRemoteURL);
        m_HeaderImage.ComponentEnabled = Alive(_texture);
        IfAlive(m_HeaderText)?.ComponentEnabled = !Alive(_texture);
        if (Alive(_texture))
        {
            m_HeaderImage.Sprite = _texture.ToSprite();
        }
    }

    public void ToggleUI(bool isVisible) => SceneObject.SetActive(isVisible);

    protected override void OnDestroyed()
    {
        if (Alive(_texture))
        {
            Destroy(_texture);
        }
    }
}
