using System.Collections;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Frame;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Shows what was below a pile. Of any three piles each holds something else.</summary>
public class SandPilePayoffBehaviour : WorldObjectPayoffBehaviour, ISpeaker
{
    public enum eRewardType
    {
        NONE = 0,
        SUPER_TREAT = 1,
        BABY_TURTLE = 2,
        JUNK_ITEM = 3,
    }

    private static readonly List<eRewardType> s_AvailableRewardTypes = [];

    [Authored]
    private List<ParticleEmitter> m_RewardRevealParticles = [];

    [Authored]
    private WorldObject m_SuperTreatWorldObject;

    [Authored]
    private string m_SuperTreatVO = eVoiceOverData.NONE.Value;

    [Authored]
    private List<BabyTurtlePayoffController> m_BabyTurtleControllers = [];

    [Authored]
    private string m_BabyTurtleVO = eVoiceOverData.NONE.Value;

    [Authored]
    private List<WorldObject> m_JunkItems = [];

    [Authored]
    private string m_JunkVO = eVoiceOverData.NONE.Value;

    /// <summary>The piece of junk goes on to its next state.</summary>
    [Authored]
    private bool m_ForceNextStateOnJunkItem;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (Alive(m_SuperTreatWorldObject))
        {
            m_SuperTreatWorldObject.Initialize();
            m_SuperTreatWorldObject.SetObjectActive(false);
        }
        m_BabyTurtleControllers.ForEach(static turtle => turtle.Initialize());
        JunkBelowPile.Hide(m_JunkItems);
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_SuperTreatWorldObject)?.Dispose();
        m_BabyTurtleControllers.ForEach(static turtle => IfAlive(turtle)?.Dispose());
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_RewardRevealParticles.ForEach(static particles => IfAlive(particles)?.Play());
        switch (GetNextRewardType())
        {
            case eRewardType.SUPER_TREAT:
                ShowSuperTreat();
                break;
            case eRewardType.BABY_TURTLE:
                m_BabyTurtleControllers.ForEach(static turtle => turtle.PlaySequence());
                JunkBelowPile.Say(m_BabyTurtleVO);
                break;
            case eRewardType.JUNK_ITEM:
                JunkBelowPile.ShowAny(CurrentWorldObject, m_JunkItems, m_ForceNextStateOnJunkItem);
                JunkBelowPile.Say(m_JunkVO);
                break;
        }
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => s_AvailableRewardTypes.Clear();

    private static eRewardType GetNextRewardType()
    {
        if (s_AvailableRewardTypes.Count == 0)
        {
            s_AvailableRewardTypes.AddRange([eRewardType.BABY_TURTLE, eRewardType.JUNK_ITEM, eRewardType.SUPER_TREAT]);
        }
        var drawn = s_AvailableRewardTypes.GetRandomValue(eRewardType.NONE);
        s_AvailableRewardTypes.Remove(drawn);
        return drawn;
    }

    private void ShowSuperTreat()
    {
        if (Alive(m_SuperTreatWorldObject))
        {
            CurrentWorldObject.GetController<SandPileController>().Uncover(m_SuperTreatWorldObject);
            m_SuperTreatWorldObject.GetController<TreatController>()?.Deserialize(new Hashtable
            {
                [TreatController.ALWAYS_SPAWN_KEY] = true,
                [TreatController.IS_SUPER_TREAT_KEY] = true,
                [TreatController.FORCE_SPAWN_KEY] = true,
                [TreatController.SKIP_CRATE_PAYOFF_KEY] = true,
            });
        }
        JunkBelowPile.Say(m_SuperTreatVO);
    }
}

/// <summary>A pile with baby turtles below it.</summary>
public sealed class SandPileCrittersBehaviour : WorldObjectBehavior, ISpeaker
{
    [Authored]
    private List<BabyTurtlePayoffController> m_BabyTurtleControllers = [];

    [Authored]
    private string m_BabyTurtleVO = eVoiceOverData.NONE.Value;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_BabyTurtleControllers.ForEach(static turtle => turtle.Initialize());
    }

    public override void Dispose()
    {
        base.Dispose();
        m_BabyTurtleControllers.ForEach(static turtle => IfAlive(turtle)?.Dispose());
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_BabyTurtleControllers.ForEach(static turtle => turtle.PlaySequence());
        JunkBelowPile.Say(m_BabyTurtleVO);
    }
}

/// <summary>A pile with one of several things below it.</summary>
public sealed class SandPileRandomWorldObjectBehaviour : WorldObjectBehavior, ISpeaker
{
    [Authored]
    private List<WorldObject> m_JunkItems = [];

    [Authored]
    private string m_JunkVO = eVoiceOverData.NONE.Value;

    /// <inheritdoc cref="SandPilePayoffBehaviour.m_ForceNextStateOnJunkItem"/>
    [Authored]
    private bool m_ForceNextStateOnJunkItem;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        JunkBelowPile.Hide(m_JunkItems);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        JunkBelowPile.ShowAny(CurrentWorldObject, m_JunkItems, m_ForceNextStateOnJunkItem);
        JunkBelowPile.Say(m_JunkVO);
    }
}

/// <summary>Shared by all piles with junk below them.</summary>
internal static class JunkBelowPile
{
    public static void Hide(List<WorldObject> items) => items.ForEach(static item => IfAlive(item)?.SetObjectActive(false));

    public static void ShowAny(WorldObject pile, List<WorldObject> items, bool endsState)
    {
        if (items.GetRandomValue(null) is not { } item || !Alive(item))
        {
            return;
        }
        pile.GetController<SandPileController>().Uncover(item);
        if (endsState)
        {
            item.ForceEndCurrentState();
        }
    }

    public static void Say(string line)
    {
        if (line != eVoiceOverData.NONE.Value)
        {
            VOController.PlayVoiceOver(line);
        }
    }
}
