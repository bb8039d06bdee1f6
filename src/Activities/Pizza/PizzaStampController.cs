namespace ZARQ.WorldObjects;

/// <summary>The top of a pizza, whose olives can be baked.</summary>
public class PizzaStampController : StampController
{
    private const string WORLD_OBJECTS_COOKING_STATE = "Cooking";
    private const string WORLD_OBJECTS_SNAP_COOKING_STATE = "SnapCooking";

    /// <param name="snapCooking">The olives are baked at once, without being seen to bake.</param>
    public void Cook(bool snapCooking)
    {
        foreach (var topping in StampWorldObjects)
        {
            IfAlive(topping)?.Context?.SetState(snapCooking ? WORLD_OBJECTS_SNAP_COOKING_STATE : WORLD_OBJECTS_COOKING_STATE);
        }
    }
}
