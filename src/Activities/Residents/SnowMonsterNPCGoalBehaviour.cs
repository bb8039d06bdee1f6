using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A heap of snow that growls. When the pup comes it bursts, and it was only some animals.</summary>
public sealed class SnowMonsterNPCGoalBehaviour : NPCGoalBehaviour
{
    private const float BurstSeconds = 0.15f;

    [Authored]
    private ParticleEmitter m_RevealParticles;

    [Authored]
    private SceneObject m_Snow;

    [Authored]
    private List<AnimationController> m_AnimalAnimationControllers = [];

    private readonly ManualUpdateTimer m_RevealDelayTimer = new(1);

    public SnowMonsterNPCGoalBehaviour() => Run(m_RevealDelayTimer);

    protected override void PlayFoundAnimation()
    {
        m_RevealDelayTimer.OnDone = Burst;
        m_RevealDelayTimer.Start(1);
    }

    protected override void OnMissionPayoffStarted() => TellAnimals(AnimationTriggers.GOAL_COMPLETE_MISSION);

    private void Burst()
    {
        IfAlive(m_RevealParticles)?.Play();
        TellAnimals(AnimationTriggers.FOUND);
        m_RevealDelayTimer.OnDone = () => IfAlive(m_Snow)?.SetActive(false);
        m_RevealDelayTimer.Start(BurstSeconds);
    }

    private void TellAnimals(string trigger) => m_AnimalAnimationControllers.ForEach(animal => IfAlive(animal)?.SetTrigger(trigger));
}
