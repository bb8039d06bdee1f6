using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters.Animation;

/// <summary>Lets a state be heard at one moment of each round.</summary>
public class AnimationPlaySFXOnThreshold : LoopableStateBehaviour
{
    [Authored]
    protected List<string> m_RandomSFX = [];

    [Authored]
    protected bool m_PlayRandomSFXEveryLoop;

    /// <summary>0 to 1 within a round.</summary>
    [Authored]
    protected float m_RandomSFXPlayOnAnimationTreshhold;

    [Authored]
    protected float m_Volume = 1;

    [Authored]
    protected bool _skipIfVehicleMoving;

    [Authored]
    protected bool _skipIfVehicleBusyState;

    /// <summary>None means all.</summary>
    [Authored]
    protected List<CharacterName> _charactersToPlayFor = [];
}
