using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;

namespace Roded.RodedNetwork.HubButton;

/// <summary>The sparkle of a button on a canvas.</summary>
public sealed class RodedNetworkHubButtonCanvasUISparkle : RodedNetworkHubButtonUISparkle
{
    [Authored, Needed]
    private Image _imageRenderer;

    protected override Material RendererMaterial
    {
        get => _imageRenderer.Material;
        set => _imageRenderer.Material = value;
    }

    protected override void OnCreated() => RendererMaterial = RendererMaterial.Copy();
}
