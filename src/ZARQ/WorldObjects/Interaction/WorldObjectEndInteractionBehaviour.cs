using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>Ends an activity: it is done, and one of several endings plays, always the same for this object.</summary>
public class WorldObjectEndInteractionBehaviour : WorldObjectBehavior, ISerializable
{
    /// <summary>One ending.</summary>
    [Serializable]
    public class TimelineVFX
    {
        [Authored]
        protected TimelineAsset m_Timeline;

        [Authored]
        protected TimelineWrap m_WrapMode;

        [Authored]
        protected List<ParticleEmitter> m_VFXs = [];

        /// <summary>What the pup does then; nothing with IDLE.</summary>
        [Authored]
        protected eAnimationEvent m_AnimationEvent = eAnimationEvent.IDLE;

        public TimelineAsset Timeline => m_Timeline;

        public TimelineWrap WrapMode => m_WrapMode;

        public List<ParticleEmitter> ParticleSystems => m_VFXs;

        public eAnimationEvent AnimationEvent => m_AnimationEvent;

        public void PlayVFXs()
        {
        }
    }

    public const string PAYOFF_COUNT_SAVE_KEY = "PAYOFF_NUMBER";

    /// <summary>Coming here means giving up.</summary>
    [Authored]
    protected bool m_EndByCancel;

    [Authored]
    protected List<TimelineVFX> m_RandomTimelines = [];

    [Authored]
    protected TimelinePlayer m_PayoffTimeline;

    [Authored]
    protected List<SceneObject> m_ObjectsToHideOnActivate = [];

    protected int m_SavedTimeline = -1;

    /// <summary>For the ending's timeline to call.</summary>
    public void PlayCharacterReactionAnimation()
    {
    }

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }
}
