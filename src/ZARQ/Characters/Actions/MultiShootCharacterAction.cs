using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Shoots as fast as the player taps.</summary>
public class MultiShootCharacterAction : ShootCharacterAction
{
    [Authored]
    protected float m_Cooldown = 0.2f;

    /// <summary>How long a shot flies.</summary>
    [Authored]
    protected float m_Duration = 0.3f;

    /// <summary>How high it flies above the straight line.</summary>
    [Authored]
    protected float m_HeightStrength = 1;
}
