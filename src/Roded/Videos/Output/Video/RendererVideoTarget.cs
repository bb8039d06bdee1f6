using Engine.Drawing;
using Engine.Films;
using Engine.Objects;

namespace Roded.Videos.Output.Video;

/// <summary>The surface of a thing.</summary>
public abstract class RendererVideoTarget : VideoTarget
{
    [Needed]
    public Renderer Renderer;

    [Authored]
    private string _propertyName = "_MainTex";

    public override VideoRenderMode RenderMode => VideoRenderMode.MaterialOverride;

    [AliveOrNull]
    public Renderer TargetMaterialRenderer => GetRenderer();

    public string TargetMaterialProperty { get => _propertyName; set => _propertyName = value; }

    [AliveOrNull]
    public Renderer GetRenderer() => IfAlive(Renderer);
}
