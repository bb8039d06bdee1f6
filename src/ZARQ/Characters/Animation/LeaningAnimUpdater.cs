using System;
using Engine.Objects;

namespace ZARQ.Characters.Animation;

/// <summary>A number of an animator that follows its target without jumps.</summary>
[Serializable]
public sealed class SmoothedParameter
{
    public string ParameterName = "";
    public float m_SmoothDampTime;
}

/// <summary>Leans the pup into its bends, and back when it speeds up.</summary>
public class LeaningAnimUpdater : CharacterAnimationUpdater
{
    [Authored]
    protected SmoothedParameter m_SideLeanParameter = new();

    [Authored]
    protected SmoothedParameter m_ForwardLeanParameter = new();

    /// <summary>In degrees a second; from here on it leans as far as it can.</summary>
    [Authored]
    protected float m_MaxTurningSpeed;

    [Authored]
    protected float m_MinSpeedForTurning;

    [Authored]
    protected float m_MaxBoost;

    /// <summary>1 while it backs up.</summary>
    [Authored]
    protected string m_DirectionParam = "";

    public override void UpdateAnimation(float deltaTime)
    {
    }
}
