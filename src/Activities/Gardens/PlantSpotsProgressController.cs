using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers something when enough plants are in bloom.</summary>
public class PlantSpotsProgressController : WorldObjectBaseController
{
    [Authored]
    private int _plantSpotsRequiredToTrigger = 7;

    [Authored]
    private WorldObjectBehavior _triggerOnCompleted;

    private readonly List<PlantSpotController> _plantSpotControllers = [];

    public void RegisterController(PlantSpotController controller)
    {
        if (!_plantSpotControllers.Contains(controller))
        {
            _plantSpotControllers.Add(controller);
        }
    }

    public void UnregisterController(PlantSpotController controller) => _plantSpotControllers.Remove(controller);

    public void OnPlantSpotFinalStage()
    {
        if (_plantSpotControllers.FindAll(static spot => spot.HasReachedFinalStage).Count >= _plantSpotsRequiredToTrigger)
        {
            IfAlive(_triggerOnCompleted)?.TriggerBehavior();
        }
    }
}
