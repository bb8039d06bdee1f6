using Engine.Drawing;
using Engine.Objects;

namespace Roded.Cameras.Effects;

/// <summary>Shows a picture instead of what its camera sees.</summary>
public class CameraRenderTextureRenderer : SceneComponent, IPictureEffect
{
    private RenderTexture _renderTexture;

    /// <summary>Takes over a texture, which is destroyed together with this object, and destroys the one before.</summary>
    public void SetRenderTexture(RenderTexture texture)
    {
        if (_renderTexture != texture)
        {
            Destroy(_renderTexture);
        }
        _renderTexture = texture;
    }

    public void Apply(Camera camera)
    {
        if (Alive(_renderTexture))
        {
            Picture.Paint(_renderTexture, IfAlive(camera.Target));
        }
    }

    protected override void OnEnabled() => GetComponent<Camera>()?.Effects.Add(this);

    protected override void OnDisabled() => GetComponent<Camera>()?.Effects.Remove(this);

    protected override void OnDestroyed() => Destroy(_renderTexture);
}
