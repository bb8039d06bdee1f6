using Roded.Types;

namespace ZARQ.Racing;

/// <summary>The cameras of a race.</summary>
public sealed class eRacingCameraMode : TypeSafeEnum
{
    public static readonly eRacingCameraMode NONE = new();
    public static readonly eRacingCameraMode INTRO = new();
    public static readonly eRacingCameraMode NORMAL_RACING = new();
    public static readonly eRacingCameraMode SPEED_BOOST = new();

    private eRacingCameraMode()
    {
    }

    public static implicit operator eRacingCameraMode(string value) => CastedImplicitOperator<eRacingCameraMode>(value);

    public static implicit operator string(eRacingCameraMode mode) => mode?.Value;
}
