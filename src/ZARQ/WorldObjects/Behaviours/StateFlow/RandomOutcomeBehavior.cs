using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Goes on with one of several states: by chance, with different odds, or each once before any comes again.</summary>
public class RandomOutcomeBehavior : WorldObjectTriggerBehaviour
{
    [Serializable]
    public class ProbabilityState : ProbabilityHelper.ProbabilityElement<WorldObjectState>;

    [Authored]
    protected List<WorldObjectState> m_PossibleStates = [];

    [Authored]
    protected bool m_ExhaustPossibilities;

    /// <summary>Objects with the same tag draw from the same states.</summary>
    [Authored]
    protected string m_RandomSaveTag = "";

    [Authored]
    protected bool m_RandomWithOdds;

    [Authored]
    protected List<ProbabilityState> m_StateOdds = [];

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (!m_ExhaustPossibilities || Locator.Get<RandomBagService>() is not { } bags || bags.Contains(m_RandomSaveTag))
        {
            return;
        }
        var ids = new List<string>();
        foreach (var state in m_PossibleStates)
        {
            if (string.IsNullOrEmpty(state.StateId))
            {
                Devorni.LogError($"RandomOutcomeBehavior from {CurrentWorldObject?.SceneObject.Name} contains a state with no StateId", this);
            }
            else
            {
                ids.Add(state.StateId);
            }
        }
        bags.TryAdd(m_RandomSaveTag, ids);
    }

    protected override void DoTrigger()
    {
        base.DoTrigger();
        if (DrawState() is { } state)
        {
            IfAlive(m_Context)?.SetState(state);
        }
    }

    [AliveOrNull]
    private WorldObjectState DrawState()
    {
        var drawn = m_ExhaustPossibilities && Locator.Get<RandomBagService>()?.GetNext<string>(m_RandomSaveTag) is { } id
            ? IfAlive(m_Context)?.GetState(id) as WorldObjectState
            : null;
        if (m_RandomWithOdds && m_StateOdds.Count > 0)
        {
            drawn = ProbabilityHelper.GetRandomValue([.. m_StateOdds], drawn);
        }
        return IfAlive(drawn) ?? m_PossibleStates.GetRandomValue(null);
    }
}
