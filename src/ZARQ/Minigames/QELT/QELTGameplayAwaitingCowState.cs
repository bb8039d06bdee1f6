using System.Collections.Generic;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>Waits for a cow that comes into the middle of the picture. One that is there already has had its chance.</summary>
public sealed class QELTGameplayAwaitingCowState : QELTGameplayInnerState
{
    private readonly HashSet<WorldObject> m_CowWorldObjectsToIgnore = [];

    public override void OnBegin()
    {
        base.OnBegin();
        m_CowWorldObjectsToIgnore.Clear();
        foreach (var cow in CowObjectController.All)
        {
            if (QELTGameplayContext.IsInMiddle(cow.Transform))
            {
                m_CowWorldObjectsToIgnore.Add(cow.WorldObject);
            }
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        foreach (var cow in CowObjectController.All)
        {
            if (cow.CanBeFound && !m_CowWorldObjectsToIgnore.Contains(cow.WorldObject) && QELTGameplayContext.IsInMiddle(cow.Transform))
            {
                CurrentMinigameContext.HintCow = cow.WorldObject;
                OnEnd();
                return;
            }
        }
    }
}
