using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Minigames.TreatReward;

/// <summary>A treat that can be eaten close up: how it lies before the pup, and what is said.</summary>
public class TRTreatVisual : SceneComponent
{
    [Authored]
    protected Vector3 m_PositionOffset;

    [Authored]
    protected Vector3 m_RotationOffset;

    [Authored]
    protected Vector3 m_Scale = Vector3.One;

    [Authored]
    protected string m_EatingStateBeginVO = nameof(eVoiceOverData.TREAT_REWARD_TUTORIAL_01);

    [Authored]
    protected string m_EatingStateHintVO = nameof(eVoiceOverData.TREAT_REWARD_TUTORIAL_02);

    /// <summary>What is left comes nearer to the pup's mouth.</summary>
    [Authored]
    protected bool m_MoveTreatOnBite = true;

    /// <summary>It is eaten itself: no biscuit lies below it.</summary>
    [Authored]
    protected bool m_ReplacesChunks;

    public bool ReplacesChunks => m_ReplacesChunks;

    public string EatingStateBeginVO => m_EatingStateBeginVO;

    public string EatingStateHintVO => m_EatingStateHintVO;

    public bool MoveTreatOnBite => m_MoveTreatOnBite;

    public void ApplyOffset()
    {
        Transform.LocalPosition += m_PositionOffset;
        Transform.LocalEuler += m_RotationOffset;
        Transform.LocalScale = m_Scale;
    }

    /// <summary>Shows how much of it is gone.</summary>
    /// <param name="index">So many mouthfuls.</param>
    public virtual void SetSprites(int index)
    {
    }
}
