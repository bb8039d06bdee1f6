using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.PostProcessing;

/// <summary>Softens the picture of the camera beside it, as behind a menu.</summary>
public sealed class BlurPostProcess : SceneComponent, IPictureEffect
{
    // How much smaller the pictures are on the way; the smallest says how soft it gets.
    private static readonly int[] s_sizes = [4, 8, 16];

    private readonly RenderTexture[] _levels = new RenderTexture[s_sizes.Length];
    private Camera _camera;
    private Material _material;

    /// <summary>0 leaves the picture as it is, 1 hides all that is sharp.</summary>
    public float Amount { get; set; } = 1;

    public void Apply(Camera camera)
    {
        if (Amount <= 0)
        {
            return;
        }
        MakeLevels(camera.PixelRect);
        var (min, max) = (camera.Viewport.Min, camera.Viewport.Max);
        _material.SetVector("_Area", new Vector4(min.X, min.Y, max.X, max.Y));
        Picture.CopyDrawn(camera, _levels[0]);
        for (var i = 1; i < _levels.Length; i++)
        {
            Paint(_levels[i - 1], _levels[i], 1);
        }
        for (var i = _levels.Length - 1; i > 0; i--)
        {
            Paint(_levels[i], _levels[i - 1], 1);
        }
        Paint(_levels[0], IfAlive(camera.Target), Maths.Clamp01(Amount));
    }

    protected override void OnCreated() => _material = new Material(Shader.Find("Bloom/Blur"));

    protected override void OnEnabled()
    {
        _camera = GetComponent<Camera>();
        IfAlive(_camera)?.Effects.Add(this);
    }

    protected override void OnDisabled()
    {
        IfAlive(_camera)?.Effects.Remove(this);
        Array.ForEach(_levels, Destroy);
        Array.Clear(_levels);
    }

    private void Paint(Texture from, RenderTexture to, float amount)
    {
        _material.SetFloat("_Amount", amount);
        _material.SetVector("_Texel", new Vector4(1f / from.Width, 1f / from.Height, 0, 0));
        Picture.Paint(from, to, _material);
    }

    private void MakeLevels(Rect area)
    {
        for (var i = 0; i < _levels.Length; i++)
        {
            int width = Math.Max((int)area.Width / s_sizes[i], 1), height = Math.Max((int)area.Height / s_sizes[i], 1);
            if (!Alive(_levels[i]) || (_levels[i].Width, _levels[i].Height) != (width, height))
            {
                Destroy(_levels[i]);
                _levels[i] = new RenderTexture(width, height, "Blur");
            }
        }
    }
}
