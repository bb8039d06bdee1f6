using Engine.Drawing;
using Engine.Objects;

namespace Roded.Cameras.Effects;

/// <summary>Shows a picture instead of what its camera sees.</summary>
public class CameraRenderTextureRenderer : SceneComponent
{
    public void SetRenderTexture(RenderTexture texture)
    {
    }
}
