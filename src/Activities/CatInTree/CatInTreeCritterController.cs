using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a cat change to its second fur.</summary>
public sealed class CatInTreeCritterController : WorldObjectBaseController
{
    [Authored]
    private List<Renderer> m_Renderers = [];

    [Authored]
    private Material m_SecondMatSet;

    public void SwitchToSecondMaterialSet() => m_Renderers.ForEach(renderer => renderer.SharedMaterials[0] = m_SecondMatSet);
}

/// <summary>Lets the cat act something out when its state begins.</summary>
public abstract class CatInTreeCritterBehavior : WorldObjectBehavior
{
    [AliveOrNull]
    private AnimationController AnimationController => CurrentWorldObject?.GetController<AnimationController>();

    protected abstract string Trigger { get; }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        AnimationController?.SetTrigger(Trigger);
    }
}

public sealed class CatInTreeCritterIdleBehavior : CatInTreeCritterBehavior
{
    private const string IDLE_ANIM_TRIGGER = "Idle";

    protected override string Trigger => IDLE_ANIM_TRIGGER;
}

public sealed class CatInTreeCritterSleepBehavior : CatInTreeCritterBehavior
{
    private const string SLEEP_ANIM_TRIGGER = "Sleep";

    protected override string Trigger => SLEEP_ANIM_TRIGGER;
}
