using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Draws the game in fewer dots on slow devices.</summary>
public class CameraDownScaler : SceneComponent
{
    public const string LOW_END_SCALE_KEY = "LowEndDownRes";
    public const string RETINA_SCALE_KEY = "LowEndRetinaDownRes";
    public const float DEFAULT_LOW_END_SCALE = 0.75f;
    public const float DEFAULT_RETINA_SCALE = 0.5f;
    public const float RETINA_MIN_DPI = 300;

    [Authored]
    protected bool m_CameraDownScalarEnabled = true;
}
