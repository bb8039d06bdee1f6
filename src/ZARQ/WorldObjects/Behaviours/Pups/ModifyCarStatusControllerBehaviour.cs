using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Moves the splashes round the pup's vehicle, of mud, juice or tar.</summary>
public class ModifyCarStatusControllerBehaviour : SelfTriggeringBehavior
{
    /// <summary>The place of one kind of splash.</summary>
    [Serializable]
    public class Modifiables
    {
        [Authored]
        public CarStatusController.eCarStatus _carStatus;

        /// <summary>In the vehicle's own space. Minus infinity leaves a coordinate as it is.</summary>
        [Authored]
        public Vector3 _modifiyPosition = Vector3.One * float.NegativeInfinity;

        public void Modify(Character pup) => pup.GetCharacterController<CarStatusController>()?.SetFXParentPosition(_carStatus, _modifiyPosition);
    }

    [Authored]
    private List<Modifiables> _modifiables = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup is { } pup)
        {
            _modifiables.ForEach(one => one.Modify(pup));
        }
    }
}
