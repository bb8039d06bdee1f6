using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>An activity that looks a little different each time it is done.</summary>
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
}
