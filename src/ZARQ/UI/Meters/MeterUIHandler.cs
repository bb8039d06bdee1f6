using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Utilities;
using ZARQ.Characters;
using ZARQ.Worlds;

namespace ZARQ.UI;

/// <summary>The base of bars that fill with treats.</summary>
public abstract class MeterUIHandler : UIHandler
{
    public const string BASE_COLOUR_RAMP_KEY = "Base_{0}";
    public const string TOP_COLOUR_RAMP_KEY = "Top_{0}";

    /// <summary>Covers the empty part of the bar.</summary>
    [Authored, Needed]
    protected Transform m_ProgressMask;

    [Authored, Needed]
    protected Transform m_TreatTargetAnchor;

    [Authored, Needed]
    protected ParticleEmitter m_TreatHitParticles;

    /// <summary>The parts in the colours of a pup.</summary>
    [Authored]
    protected MultiColorRamp[] m_BaseColourRamps = [];

    [Authored]
    protected MultiColorRamp m_TopColourRamp;

    /// <summary>The target of the treats.</summary>
    public Vector3 TreatTarget => m_TreatTargetAnchor.Position;

    public Transform TreatTargetTransform => m_TreatTargetAnchor;

    /// <param name="ratio">From 0 to 1; a fuller one looks full.</param>
    public virtual void SetTreatProgression(float ratio)
    {
        var size = m_ProgressMask.LocalScale;
        m_ProgressMask.LocalScale = new Vector3(1 - Maths.Clamp01(ratio), size.Y, size.Z);
    }

    protected void WearColours(CharacterName character) => WearColours(GameConstants.GetColourName(character));

    /// <param name="name">The name in the colours' keys: "Dorvo".</param>
    protected void WearColours(string name)
    {
        foreach (var ramp in m_BaseColourRamps)
        {
            ramp.RampName = string.Format(BASE_COLOUR_RAMP_KEY, name);
        }
        if (Alive(m_TopColourRamp))
        {
            m_TopColourRamp.RampName = string.Format(TOP_COLOUR_RAMP_KEY, name);
        }
    }

    protected void PlayHitParticles()
    {
        m_TreatHitParticles.Transform.Position = TreatTarget;
        m_TreatHitParticles.Play();
    }
}
