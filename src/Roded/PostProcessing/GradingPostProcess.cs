using System;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.PostProcessing;

/// <summary>Paints the picture of the camera beside it anew, through a material that changes its colours.</summary>
public sealed class GradingPostProcess : SceneComponent, IPictureEffect
{
    private Camera _camera;
    private RenderTexture _drawn;

    /// <summary>Gets the picture as its texture.</summary>
    public Material Profile { get; set; }

    public void Apply(Camera camera)
    {
        if (!Alive(Profile))
        {
            return;
        }
        int width = Math.Max((int)camera.PixelRect.Width, 1), height = Math.Max((int)camera.PixelRect.Height, 1);
        if (!Alive(_drawn) || (_drawn.Width, _drawn.Height) != (width, height))
        {
            Destroy(_drawn);
            _drawn = new RenderTexture(width, height, "Grading");
        }
        Picture.CopyDrawn(camera, _drawn);
        Picture.Paint(_drawn, IfAlive(camera.Target), Profile);
    }

    protected override void OnEnabled()
    {
        _camera = GetComponent<Camera>();
        IfAlive(_camera)?.Effects.Add(this);
    }

    protected override void OnDisabled()
    {
        IfAlive(_camera)?.Effects.Remove(this);
        Destroy(_drawn);
    }
}
