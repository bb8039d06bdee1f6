using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Stops telling who comes up a slope that it leads down: called by the scene, once that is understood.</summary>
public sealed class IceSlopeWrongWayController : WorldObjectBaseController
{
    [Authored("disabledStateID")]
    private string _disabledStateID = "DISABLED";

    public void DisableWrongWayVO() => IfAlive(WorldObject)?.Context?.SetState(_disabledStateID);
}
