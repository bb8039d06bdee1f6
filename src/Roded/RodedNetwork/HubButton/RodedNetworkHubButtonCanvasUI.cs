using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;

namespace Roded.RodedNetwork.HubButton;

/// <summary>The same button as a part of a canvas.</summary>
public sealed class RodedNetworkHubButtonCanvasUI : RodedNetworkHubButton
{
    /// <summary>The button's own unless another is named.</summary>
    [Authored]
    private Image _buttonImage;

    public override float ButtonColliderWidth => Button.Transform is RectTransform rect ? rect.Rect.Width * rect.LossyScale.X : 0;

    protected override Material ButtonRendererMaterial => IfAlive(_buttonImage)?.Material;

    protected override void AssignRenderer() => _buttonImage = IfAlive(_buttonImage) ?? Button.GetComponent<Image>();

    protected override void RefreshRenderer()
    {
        // A canvas keeps what it has drawn.
        _buttonImage.ComponentEnabled = false;
        _buttonImage.ComponentEnabled = true;
    }
}
