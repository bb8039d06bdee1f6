using System;
using Engine.Device;
using Engine.Drawing;
using Engine.Objects;
using Roded.Configurations;
using ZARQ.Hardware;

namespace ZARQ.Utilities;

/// <summary>Draws the game in fewer dots on slow devices, and stretches them over the screen.</summary>
public class CameraDownScaler : SceneComponent, IPictureEffect
{
    public const string LOW_END_SCALE_KEY = "LowEndDownRes";
    public const string RETINA_SCALE_KEY = "LowEndRetinaDownRes";
    public const float DEFAULT_LOW_END_SCALE = 0.75f;
    public const float DEFAULT_RETINA_SCALE = 0.5f;
    public const float RETINA_MIN_DPI = 300;

    // With fewer pixels the picture couldn't be recognized.
    private const float LEAST_SCALE = 0.25f;

    [Authored]
    protected bool m_CameraDownScalarEnabled = true;

    private Camera m_Camera;
    private RenderTexture m_RenderTexture;
    private float _scale;

    /// <summary>How many dots there are, of as many as the screen has across.</summary>
    public static float GetScale(float dotsPerInch)
        => Math.Clamp(dotsPerInch >= RETINA_MIN_DPI
            ? ConfigurationManager.Instance.GetFloatValue(RETINA_SCALE_KEY, DEFAULT_RETINA_SCALE)
            : ConfigurationManager.Instance.GetFloatValue(LOW_END_SCALE_KEY, DEFAULT_LOW_END_SCALE), LEAST_SCALE, 1);

    public void Prepare(Camera camera)
    {
        if (Alive(camera.Target))
        {
            return;
        }
        int width = Math.Max((int)(_scale * Window.Width), 1), height = Math.Max((int)(_scale * Window.Height), 1);
        if (!Alive(m_RenderTexture) || (m_RenderTexture.Width, m_RenderTexture.Height) != (width, height))
        {
            Destroy(m_RenderTexture);
            m_RenderTexture = new RenderTexture(width, height, "DownScaled");
        }
        camera.Target = m_RenderTexture;
    }

    public void Apply(Camera camera)
    {
        if (Alive(m_RenderTexture) && camera.Target == m_RenderTexture)
        {
            // The camera's target is the screen again, so that positions in the picture are calculated for the screen.
            camera.Target = null;
            Picture.Paint(m_RenderTexture, null);
        }
    }

    protected override void OnCreated()
    {
        m_Camera = GetComponent<Camera>();
        ComponentEnabled = m_CameraDownScalarEnabled && Alive(m_Camera);
        var inches = ZARQHardwareManager.DeviceScreenSize;
        _scale = GetScale(inches > 0 ? MathF.Sqrt((float)Window.Width * Window.Width + (float)Window.Height * Window.Height) / inches : 0);
    }

    protected override void OnEnabled() => IfAlive(m_Camera)?.Effects.Add(this);

    protected override void OnDisabled() => IfAlive(m_Camera)?.Effects.Remove(this);

    protected override void OnDestroyed() => Destroy(m_RenderTexture);
}
