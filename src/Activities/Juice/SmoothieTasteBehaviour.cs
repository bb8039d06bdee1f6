using System;
using System.Collections.Generic;
using Engine.Objects;
using static ZARQ.WorldObjects.FruitController;

namespace ZARQ.WorldObjects;

/// <summary>Goes on to a state that depends on the colour of the drink.</summary>
public sealed class SmoothieTasteBehaviour : WorldObjectBehavior
{
    /// <summary>The states for some colours. For all others the state simply ends.</summary>
    [Authored]
    private List<Taste> m_Tastes = [];

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        // The mixer may hold the next one already.
        var drink = CurrentWorldObject.GetController<SmoothieDogBowlController>().SmoothieLiquidObject.FruitType;
        if (m_Tastes.Find(taste => taste.m_FruitType == drink) is { } found)
        {
            Context.SetState(found.m_State);
        }
        else
        {
            CurrentWorldObject.ForceEndCurrentState();
        }
    }

    [Serializable]
    public sealed class Taste
    {
        public eFruitType m_FruitType;
        public WorldObjectState m_State;
    }
}
