using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Lirra's helicopter draws a ring of smoke when it is tapped.</summary>
public class LirraInVehicleIdleState : CharacterIdleState
{
    protected const string ON_TRIGGER = "On";
    protected const string OFF_TRIGGER = "Off";

    [Authored]
    protected Animator m_LirraSmokeTrailAnimator;

    [Authored]
    protected Animator m_LirraSmokeLandingAnimator;
}
