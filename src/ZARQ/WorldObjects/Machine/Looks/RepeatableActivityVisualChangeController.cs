/*
 * Steps through a list of looks, one step each time the object enters a configured state, starting
 * at a random place in the list. A look is written to the material and particle behaviours one
 * step ahead, so that they already hold it when the state comes round again. While no look is
 * active yet they are also triggered from here, as nothing was prepared for them. The look now on
 * show is announced through a game event, and the index then moves to the one to come.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Makes an activity look a little different each time.</summary>
public class RepeatableActivityVisualChangeController : WorldObjectBaseController
{
    public enum eVisualType
    {
        None = 0,
        Blue = 1,
        Green = 2,
        Yellow = 3,
        Red = 4,
        Pink = 5,
        Purple = 6,
    }

    [Serializable]
    public struct VisualChangeData
    {
        [Authored]
        private eVisualType m_Type;

        [Authored]
        private float m_FloatValue;

        [Authored]
        private Gradient m_ColorOverLifetime;

        [Authored]
        private Gradient m_StartColor;

        [Authored]
        private Color m_Color;

        public readonly eVisualType Type => m_Type;

        public readonly float FloatValue => m_FloatValue;

        public readonly Gradient ColorOverLifetime => m_ColorOverLifetime;

        public readonly Gradient StartColor => m_StartColor;

        public readonly Color Color => m_Color;
    }

    /// <summary>The id of the state that brings the next look.</summary>
    [Authored]
    protected string m_ChangeVisualState = "InteractionState";

    [Authored]
    protected List<VisualChangeData> m_Visuals = [];

    [Authored]
    protected ChangeMaterialShaderPropertyBehaviour m_ChangeMaterialBehaviour;

    [Authored]
    protected List<ChangeParticlePropertyBehaviour> m_ChangeParticleBehaviours = [];

    /// <summary>
    /// Index of the look that is ready for the next step; -1 until the first step draws one.
    /// </summary>
    private int m_VisualIndex = -1;
    private eVisualType m_ActiveVisualType;

    protected override void OnStateBegin(string state)
    {
        // An empty list must stop here, because Advance indexes it and divides by its count.
        if (m_Visuals.Count > 0 && state == m_ChangeVisualState)
        {
            Advance();
        }
    }

    // Shows the look that was made ready last time, and makes the next one ready.
    private void Advance()
    {
        if (m_ActiveVisualType == eVisualType.None)
        {
            m_VisualIndex = SharedRandom.Range(0, m_Visuals.Count);
            MakeReady(isShownNow: true);
        }
        // The index still points at the look on show here, so the event has to go out before it
        // moves on.
        m_ActiveVisualType = m_Visuals[m_VisualIndex].Type;
        VisualChangeGameEvent.SendEvent(m_ActiveVisualType, IfAlive(_worldObject)?.WorldObjectData);
        // Wraps round at the end: with 3 looks, index 2 becomes (2 + 1) % 3 = 0.
        m_VisualIndex = (m_VisualIndex + 1) % m_Visuals.Count;
        MakeReady(isShownNow: false);
    }

    private void MakeReady(bool isShownNow)
    {
        var look = m_Visuals[m_VisualIndex];
        if (Alive(m_ChangeMaterialBehaviour))
        {
            // Values are only written where the behaviour says it modifies that kind, so a look's
            // other values are simply left unused.
            if (m_ChangeMaterialBehaviour.Modifies(eShaderTypeToModify.FLOAT))
            {
                m_ChangeMaterialBehaviour.Float = look.FloatValue;
            }
            if (m_ChangeMaterialBehaviour.Modifies(eShaderTypeToModify.COLOR))
            {
                m_ChangeMaterialBehaviour.Color = look.Color;
            }
            if (isShownNow)
            {
                m_ChangeMaterialBehaviour.TriggerBehavior();
            }
        }
        foreach (var particles in m_ChangeParticleBehaviours)
        {
            if (particles.ChangeColorOverLifetime)
            {
                particles.ColorOverLifetime = look.ColorOverLifetime;
            }
            if (particles.ChangeStartColor)
            {
                particles.StartColor = look.StartColor;
            }
            if (isShownNow)
            {
                particles.TriggerBehavior();
            }
        }
    }
}
