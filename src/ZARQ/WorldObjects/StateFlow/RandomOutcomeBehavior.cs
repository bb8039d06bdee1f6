using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Goes on with one of several states: by chance, by odds, or each once before any comes again.</summary>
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
}
