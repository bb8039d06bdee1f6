using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Animation;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>An arm that moves along with what the pup's animations say.</summary>
public class SaurinArm : SceneComponent, IDisposable
{
    [Authored]
    protected List<Animator> m_Animators = [];

    [Authored]
    protected List<ArmAnimationData> m_AnimationEvents = [];

    public void Initialize(CharacterAnimationController characterAnimationController)
    {
    }

    public void SetAnimatorFloat(string parameterName, float value)
    {
    }

    public void Dispose()
    {
    }
}

/// <summary>What an arm does on one of the pup's animation events.</summary>
[Serializable]
public class ArmAnimationData : AnimationEventData
{
    [Authored]
    protected string m_AnimationEvent;

    public eAnimationEvent AnimationEvent => m_AnimationEvent;
}
